import type { SerializedTableFrame } from '../drumo/SerializedTableFrame';
import type { QuoteRow } from './HalvoWebDataClient';

/** What this library asks of the quote-format worker. */
export interface FormatRequests {
  init: { data: { enableMsgpack?: boolean }; answer: { success: boolean } };
  /** Rewrites a statement so that its table carries every column that the formats need. */
  preprocessSql: {
    data: { sql: string; hqEnable: boolean; needFormatFields?: string[] };
    answer: { success: boolean; sql: string; dependencies: Record<string, string[]> };
  };
  format: {
    data: {
      serializedData: SerializedTableFrame;
      hqEnable: boolean;
      needFormatFields?: string[];
      dependencies: Record<string, string[]>;
      formatType?: string;
      langId?: number;
      /** Rows to format, from 0; absent for the whole table. */
      rowIndexs?: number[];
    };
    answer: { status: number; data?: QuoteRow[]; processedRowIndexs?: number[]; error?: string };
  };
}
