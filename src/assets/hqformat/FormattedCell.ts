/** What a cell's `value` is. */
export const ValueType = {
  STRING: 0,
  NUMBER: 1,
  /** Milliseconds since 1970. */
  UTCTIME_MS: 2,
  /** Seconds since 1970. */
  UTCTIME_S: 3,
} as const;

/** One column of a formatted row. */
export interface FormattedCell {
  /** The text to show; a number where no format was asked for; a small chart in a column that holds one. */
  value: string | number | ThumbNailValue;
  /** The unformatted value, when it was asked for. */
  originalValue?: number | bigint | string;
  /** 1 rising, -1 falling, 0 neither. */
  updown: number;
  tickupdown: number;
  /** One of `ValueType`. */
  valueType: number;
  /** 1 when the gateway has no value for the cell, which is then an empty text. */
  invalid: number;
  /** 1 when the user may not see the value, which is then an empty text. */
  noaccess: number;
}

export interface ThumbNailValue {
  value: number[];
  secNum: number;
  secCapacity: number;
}

/** One member per column, under the column's name in lower case. */
export type FormattedRow = Record<string, FormattedCell>;
