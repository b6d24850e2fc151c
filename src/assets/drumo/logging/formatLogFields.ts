/*
 * Reduces formatting data to counts, byte sizes and a few plain values, so that a log record
 * carries no table contents. One function takes a request whose parts may be missing, the other
 * the complete input of the formatting module.
 */
import type { SerializedTableFrame } from '../SerializedTableFrame';

interface FormatRequestParts {
  formatType?: string;
  hqEnable?: boolean;
  needFormatFields?: unknown[];
  rowIndexs?: unknown[];
  serializedData?: SerializedTableFrame;
}

/** Describes a format request by its sizes. */
export function formatRequestLogFields(request: FormatRequestParts) {
  // Without a table, every field taken from it is undefined rather than 0. Likewise an empty
  // `rowIndexs` counts as 0 and an absent one as undefined, which keeps the two apart.
  const table = request.serializedData;
  return {
    formatType: request.formatType ?? '',
    hqEnable: request.hqEnable,
    needFormatFieldCount: request.needFormatFields?.length,
    rowIndexCount: request.rowIndexs?.length,
    recordCount: table?.resultSet.recordCount,
    fieldCount: table?.meta.fields.length,
    totalRecords: table?.totalRecords,
    appendChangeRows: table?.appendChangeRows,
    dataBufferBytes: table?.resultSet.dataBuffer.byteLength,
  };
}

interface FormatInputParts {
  fieldCache: unknown[];
  rowIndexs?: unknown[];
  serializedData: Pick<SerializedTableFrame, 'meta' | 'resultSet'>;
}

/** Describes what the formatting module is given. */
export function formatInputLogFields(input: FormatInputParts) {
  // The table is required here, so a missing one throws instead of giving undefined fields.
  const { meta, resultSet } = input.serializedData;
  return {
    recordCount: resultSet.recordCount,
    recordSize: resultSet.recordSize,
    fieldCount: meta.fields.length,
    rowIndexCount: input.rowIndexs?.length,
    fieldCacheCount: input.fieldCache.length,
    dataBufferBytes: resultSet.dataBuffer.byteLength,
  };
}
