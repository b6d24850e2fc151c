/** A result table as it crosses from the worker to a page: plain values and one transferred buffer. */
export interface SerializedTableFrame {
  meta: SerializedMeta;
  resultSet: SerializedResultSet;
  /** Records of the whole result, of which this table may hold a window. */
  totalRecords: number;
  rowBegin: number;
  appendChangeRows: number;
  contentType: number;
  queryTime: number;
  props: SerializedProps;
  /** Texts of the `kDict` columns by key; absent when there are none. */
  dict?: Map<number, string>;
  /** Only for the format type "chart": one byte per cell, record after record. */
  flags?: Uint8Array<ArrayBuffer>;
}

export interface SerializedMeta {
  /** Bytes of one fixed-size record. */
  recordSize: number;
  flagStartOffset: number;
  totalFlagSize: number;
  hasVField: boolean;
  fields: SerializedField[];
}

export interface SerializedField {
  name: string;
  /** One of `FieldType`. */
  fieldType: number;
  /** The gateway's own type code. */
  rawFieldType: number;
  /** Bytes of the cell inside a record. */
  fieldWidth: number;
  fieldEx: number;
  fieldFlag: number;
  fieldHasCellFlag: boolean;
  dataOffset: number;
  cellFlagOffset: number;
}

export interface SerializedResultSet {
  /** `dataSize` bytes of records, then `vDataSize` bytes of texts of any length. */
  dataBuffer: ArrayBuffer;
  recordCount: number;
  recordSize: number;
  dataSize: number;
  vDataSize: number;
}

/** 64-bit integers travel as decimal text, lists of times as milliseconds. */
export type SerializedPropValue = string | number | number[] | null;

/** What the later build sends for a bare value. */
export interface SerializedPropCell {
  value: SerializedPropValue;
  /** 1 when the gateway has no value. */
  invalid: number;
  /** 1 when the user may not see the value. */
  noaccess: number;
  flag: number;
  /** One of `FieldType`. */
  type: number;
}

export interface SerializedProps {
  isMultiDayProp: boolean;
  singleDayProps?: Record<string, SerializedPropValue | SerializedPropCell>;
  multiDayProps?: Record<
    string,
    ({ date: number; value: SerializedPropValue } & Partial<SerializedPropCell>)[]
  >;
}
