import type { Logger } from '../../drumo/logging/createLogger';
import type { SerializedMeta } from '../../drumo/SerializedTableFrame';
import { buildFieldCache } from './buildFieldCache';
import type { FieldCache } from './FieldCache';
import type { FormatOptions } from '../FormatMessage';

/** All that the formatting module is told about a table but its records. */
export interface PreparedTable extends FieldCache {
  metaJson: Uint8Array;
  formatConfigJson: Uint8Array;
}

const encoder = new TextEncoder();

/** `more` goes to the module along with the options. */
export function prepareTable(
  meta: SerializedMeta,
  options: FormatOptions,
  more: object,
  log: Logger,
): PreparedTable {
  const cache = buildFieldCache(meta, options, log);
  const { recordSize, flagStartOffset, totalFlagSize, hasVField: hasVfield } = meta;
  const fields = meta.fields.map(({ rawFieldType: _type, ...field }) => field);
  const metaJson = { recordSize, flagStartOffset, totalFlagSize, hasVfield, fields };
  return {
    ...cache,
    metaJson: encoder.encode(JSON.stringify(metaJson)),
    formatConfigJson: encoder.encode(JSON.stringify({ ...more, ...options, ...cache })),
  };
}
