import type { FieldType } from '../fieldType';
import type { SerializedMeta, SerializedResultSet } from '../SerializedTableFrame';

/** What a property holds before it leaves the worker: 64-bit integers stay exact. */
export type PropValue = string | number | bigint | bigint[] | null;

export interface PropCell {
  value: PropValue;
  /** Pairs of bits, as in the flag byte of a table's cell. */
  flag: number;
  type: FieldType;
}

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
  | { kind: 'singleDay'; values: Map<string, PropCell> }
  | { kind: 'multiDay'; values: Map<string, (PropCell & { date: number })[]> };
