/** One member per column, under the column's name in lower case: a `FormattedCell` of hqformat, or the bare value of a raw table. */
export type QuoteRow = Record<string, unknown>;

export interface DataRequestOptions {
  /** True: cells come formatted. False: bare values. */
  hqEnable?: boolean;
  formatType?: string;
  /** Milliseconds until a query fails. */
  timeout?: number;
  /** The subscription comes back by itself after a lost connection. */
  autoResubscribe?: boolean;
  needFormatFields?: readonly string[];
  /** 0 Chinese, 1 English. */
  langId?: number;
}

export interface QueryResult {
  status: number;
  data: { content: QuoteRow[]; firstRow: number; endRow: number };
  error?: { code: number; message: string };
}

export type ResultCallback = (result: QueryResult) => void;

interface DataRequest {
  /** Sets the one receiver of results; a later call replaces it. Returns a function that removes it. */
  onData(callback: ResultCallback): () => void;
  destroy(): Promise<void>;
}

export interface FatalEvent {
  fatalReason: string;
  connectionSource: string;
  message: string;
}

/** What the library leaves in the page under the global name `HalvoWebDataClient`. */
export interface HalvoWebDataClient {
  WebDataClient: {
    CallbackStatus: { SUCCESS: number; ERROR: number };
    FormatType: { ORIGIN: string; LIST: string; CLIENT_FUNC: string; CHART: string };
  };
  initWebDataClient(settings: { sessionKey: string }): Promise<boolean>;
  reconnectWebDataClient(settings: { sessionKey: string }): Promise<boolean>;
  isInitializedV2(): boolean;
  isConnectedV2(): boolean;
  addConnectionFatalCallback(callback: (event: FatalEvent) => void): void;
  QueryRequestV2: new (
    options: DataRequestOptions,
  ) => DataRequest & { query(statement: string): Promise<void> };
  SubscribeRequestV2: new (
    options: DataRequestOptions,
  ) => DataRequest & { subscribe(statement: string): Promise<void> };
}
