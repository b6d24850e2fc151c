import type { SerializedField } from './SerializedTableFrame';
import type { TableResult } from './WorkerMessage';

// A subscription's columns stay the same from push to push, and to describe them costs more than all else in the message
// but the records. A page that `keepsFields` gets them only when they change.

/** The worker's side: takes out what the page has. */
export function leaveOutKnownFields(): (result: TableResult) => void {
  let sent: SerializedField[] | undefined;
  return (result) => {
    const table = result.serializedData;
    if (!table) return;
    const { meta } = table;
    if (meta.fields === sent) {
      result.hasSameFields = true;
      table.meta = { ...meta, fields: [] };
    }
    sent = meta.fields;
  };
}

/** The page's side: puts it back. It has to see every result in its order, also those that nobody reads. */
export function putBackKnownFields(): (result: TableResult) => void {
  let known: SerializedField[] = [];
  return ({ serializedData, hasSameFields }) => {
    if (!serializedData) return;
    if (hasSameFields) serializedData.meta.fields = known;
    known = serializedData.meta.fields;
  };
}
