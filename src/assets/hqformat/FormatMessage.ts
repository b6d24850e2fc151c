import type {
  SerializedMeta,
  SerializedResultSet,
  SerializedTableFrame,
} from '../drumo/SerializedTableFrame';
import type { FormattedRow } from './FormattedCell';

// The protocol between a page and its quote-format worker, in the envelope of the market-data worker: `RpcRequest`
// one way, `WorkerResponse` and `LogRecordsMessage` the other.

/** What each request carries and what its successful response answers. */
export interface FormatRequests {
  /** With `ping` it only shows that the worker is alive. */
  init: { data: { enableMsgpack?: boolean; ping?: boolean }; answer: InitAnswer };
  /** Rewrites a statement so that its table carries every column that the formats need. */
  preprocessSql: { data: PreprocessRequest; answer: PreprocessResult };
  format: { data: FormatRequest; answer: FormatResult };
  /** The quick way for tables that come twice a second: see `ChangesRequest`. */
  formatChanges: { data: ChangesRequest; answer: RowChanges };
  /** The subscription has ended: its last table is no longer needed. */
  forgetTable: { data: { id: string }; answer: object };
  getHQTypeByCodeInfo: { data: CodeInfo; answer: { success: boolean; hqType?: string; error?: string } };
  getBatchHQTypesByCodeInfo: {
    data: { items: CodeInfo[] };
    answer: { success: boolean; hqTypes: string[]; error?: string };
  };
  'log-policy': { data?: undefined; answer: { message: string; timestamp: number } };
}

export type InitAnswer = { pong: true } | { success: true; cached?: true };

/** What tells a security's quote type: its place in the catalog, else its code. */
export interface CodeInfo {
  zoltcode?: string;
  /** Segments separated by "|": the first is the region, the last the kind. */
  catalog?: string;
}

export interface ColumnOptions {
  /** The format to use instead of the column's own. */
  hqformat?: string;
  /** The page formats the column itself. */
  customFormat?: unknown;
  /** One of `ValueType`, for a column that isn't formatted. */
  valueType?: number;
  needOriginalValue?: boolean;
  /** "local" reads times by this device's clock, anything else by the clock of their market. */
  ltcTimeZoneMode?: string;
}

interface ColumnsToFormat {
  /** Nothing is formatted unless this is true. */
  hqEnable?: boolean;
  needFormatFields?: string[];
  /** By column name in lower case. */
  formatEx?: Record<string, ColumnOptions>;
}

export interface PreprocessRequest extends ColumnsToFormat {
  sql: string;
}

/** By requested column, both in lower case: the columns that its format needs. */
export type Dependencies = Record<string, string[]>;

export interface PreprocessResult {
  success: boolean;
  /** The statement to send: the given one when nothing is missing, or when it couldn't be read. */
  sql: string;
  fields: string[];
  dependencies: Dependencies;
  error?: string;
}

/** Names of columns are compared in lower case and expected so. */
export interface FormatOptions extends ColumnsToFormat {
  /** As "preprocessSql" answered them. */
  dependencies?: Dependencies;
  formatType?: string;
  langId?: number;
}

export interface FormatRequest extends FormatOptions {
  serializedData: SerializedTableFrame;
  /** Rows to format, from 0; absent for the whole table. */
  rowIndexs?: number[];
}

/** `status` 1 says that the request was refused, with the reason in `error`. */
export interface FormatResult {
  status: 0 | 1;
  data?: FormattedRow[];
  /** The rows that were formatted; absent when all were. */
  processedRowIndexs?: number[];
  error?: string;
  /** The table was too large to be formatted whole. */
  rejectedByGuard?: true;
}

/**
 * A table that the page follows. Thousands of cells cost more to send than to format, so the answer brings only those
 * that changed, as the formatting module wrote them. Columns of the types `kDict` and `kThumbNail` stay empty.
 */
export interface ChangesRequest {
  /** Names the subscription; chosen by the page. Absent for a table that comes alone. */
  id?: string;
  /** Absent when it is that of the subscription's last table, whose rows the page has. */
  description?: TableDescription;
  resultSet: SerializedResultSet;
}

export interface TableDescription {
  meta: SerializedMeta;
  options: FormatOptions;
}

export interface RowChanges {
  /** For `readFormattedRows`; absent when no row changed. */
  output?: ArrayBuffer;
  /** Absent when `output` holds the whole table. */
  changes?: {
    /** Where each row stood in the last table, -1 for a new one. */
    places: Int32Array;
    /** The rows in `output`. */
    rowIndexs: Int32Array;
  };
}
