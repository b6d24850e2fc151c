import type { SerializedMeta, SerializedResultSet } from '../SerializedTableFrame';

/** What a property holds before it leaves the worker: 64-bit integers stay exact. */
export type PropValue = string | number | bigint | bigint[] | null;

/** A result table whose records stay packed: whoever shows them reads them from the buffer. */
export interface TableFrame {
  queryTime: number;
  /** Records of the whole result, of which this table may hold a window. */
  totalRecords: number;
  rowBegin: number;
  contentType: number;
  appendChangeRows: number;
  meta: SerializedMeta;
  resultSet: SerializedResultSet;
  props: TableProps;
  dict?: Map<number, string>;
}

export type TableProps =
  | { kind: 'none' }
  | { kind: 'singleDay'; values: Map<string, PropValue> }
  | { kind: 'multiDay'; values: Map<string, { date: number; value: PropValue }[]> };
