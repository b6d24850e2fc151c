import type { Logger } from '../drumo/logging/createLogger';
import { buildFieldCache } from './buildFieldCache';
import type { FieldCache } from './FieldCache';
import type { FormatRequest } from './FormatMessage';

/** All that the formatting module is told about a table but its size and its rows. */
export interface PreparedTable extends FieldCache {
  metaJson: Uint8Array;
  /**
   * Without the closing bracket, since the rows to format come last. It begins with a number of its own, by which the
   * module knows it again.
   */
  formatConfigJson: Uint8Array;
}

const encoder = new TextEncoder();
let count = 0;

export function prepareTable(request: FormatRequest, log: Logger): PreparedTable {
  const { serializedData, rowIndexs: _rows, packed: _packed, since: _since, ...options } = request;
  const { meta } = serializedData;
  const cache = buildFieldCache(request, log);
  const { recordSize, flagStartOffset, totalFlagSize, hasVField: hasVfield } = meta;
  const fields = meta.fields.map(({ rawFieldType: _type, ...field }) => field);
  count += 1;
  const config = { preparedId: count, ...options, ...cache };
  const metaJson = { recordSize, flagStartOffset, totalFlagSize, hasVfield, fields };
  return {
    ...cache,
    metaJson: encoder.encode(JSON.stringify(metaJson)),
    formatConfigJson: encoder.encode(JSON.stringify(config).slice(0, -1)),
  };
}
