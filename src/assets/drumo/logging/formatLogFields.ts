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

/** Describes what the formatting module is given. */
export function formatInputLogFields(input: FormatRequestParts & { fieldCache?: unknown[] }) {
  const table = input.serializedData;
  return {
    recordCount: table?.resultSet.recordCount,
    recordSize: table?.resultSet.recordSize,
    fieldCount: table?.meta.fields.length,
    rowIndexCount: input.rowIndexs?.length,
    fieldCacheCount: input.fieldCache?.length,
    dataBufferBytes: table?.resultSet.dataBuffer.byteLength,
  };
}
