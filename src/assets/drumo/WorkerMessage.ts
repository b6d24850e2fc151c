import type { SerializedTableFrame } from './SerializedTableFrame';

// The protocol between a page and the market-data worker, shared or dedicated. The quote-format worker speaks
// the same envelope (RpcRequest, WorkerResponse, LogRecordsMessage) with request types of its own.

export type ToWorker = WorkerRequest;
export type FromWorker = WorkerResponse | WorkerEvent | WorkerSystemEvent | LogRecordsMessage;

export interface RpcRequest<Type extends string, Data> {
  messageType: 'rpc-request';
  /** Chosen by the page; the response and every event of this request repeat it. */
  requestId: string;
  type: Type;
  data: Data;
  /** The caller's own request id, for log records. */
  upstreamRequestId?: string;
  /** Log settings, applied before the request is handled. */
  logConfig?: object;
}

/** What each request carries and what its successful response answers. */
export interface WorkerRequests {
  ping: { data?: undefined; answer: Alive };
  'log-policy': { data?: undefined; answer: Alive };
  /** Shared worker only: this page takes the log records of the worker as a whole. */
  'shared-log-owner': { data: { enabled: boolean }; answer: Alive };
  /** Shared worker only: this page takes the log records of its own requests. */
  'page-log-relay': { data: { enabled: boolean }; answer: Alive };
  /** Loads the codec. A worker that has started already ignores the key: "connect" carries it. */
  init: { data: ConnectionSettings; answer: { message: string; moduleInfo?: string } };
  connect: { data?: ConnectionSettings; answer: ConnectionResultData };
  disconnect: { data?: undefined; answer: { message: string } };
  reconnect: { data?: ConnectionSettings & { force?: boolean }; answer: ConnectionResultData };
  /** The answer only says that the query went out; its result follows as one event. */
  query: { data: QueryData; answer: { message: string } };
  /** Pushes follow as events under the requestId of "create". */
  subscribe: { data: SubscribeData; answer: { sub_id: number; svcName?: string; message: string } };
  getSVCName: { data: { sql: string }; answer: { svcName: string } };
}

export type WorkerRequest = {
  [Type in keyof WorkerRequests]: RpcRequest<Type, WorkerRequests[Type]['data']>;
}[keyof WorkerRequests];

export interface Alive {
  message: string;
  clientId: string;
  timestamp: number;
}

export interface ConnectionSettings {
  sessionKey?: string;
  /** Gateway endpoints separated by ";": the main one first, then those to fall back on. */
  halvoAsPool?: string;
}

export interface ConnectionResultData {
  message: string;
  configuredWsEndpoint: string;
  connectedWsEndpoint?: string;
  backupWsEndpointCount: number;
}

export interface ResultOptions {
  /** "chart" adds the cell flags; every other value is only handed back. */
  formatType?: string;
  /** Repeated in each event, so that the page can tell results of a newer request from older ones. */
  sequenceId?: number;
  /** How lists of times in the props are read. */
  propsLtcTimeZoneMode?: string;
}

export interface QueryData extends ResultOptions {
  sql: string;
  /** Milliseconds. */
  timeout?: number;
}

export type SubscribeData =
  | ({
      action: 'create';
      sql: string;
      autoResubscribe?: boolean;
      /** Pushes may leave out the columns' descriptions while they are as before; see `hasSameFields`. */
      keepsFields?: boolean;
    } & ResultOptions)
  | ({ action: 'modify'; subId: number; sql: string } & ResultOptions)
  | { action: 'pause' | 'resume' | 'delete'; subId: number };

export interface WorkerResponse<Data = unknown> {
  messageType: 'rpc-response';
  /** "welcome" in the first message on a port of the shared worker, whose data names the `clientId`. */
  requestId: string;
  success: boolean;
  data?: Data;
  error?: string;
}

/** The result of a query or a push of a subscription. */
export interface WorkerEvent {
  messageType: 'event';
  requestId: string;
  data: TableResult;
  error?: undefined;
  sequenceId?: number;
  upstreamRequestId?: string;
}

export interface TableResult {
  /** Only in pushes. */
  subId?: number;
  formatType: string;
  /** Null when `success` is false; its buffers belong to the page. */
  serializedData: SerializedTableFrame | null;
  /** `meta.fields` is left empty: it is that of the subscription's last table. Only for pages that keep it. */
  hasSameFields?: boolean;
  success: boolean;
  errCode: number;
  errInfo: string;
  sequenceId?: number;
}

/** News of the connection that all pages share. */
export type WorkerSystemEvent =
  | SystemEvent<ConnectionSystemEventType, ConnectionEventMetadata>
  | SystemEvent<SequenceChannelEventType, SequenceChannelEventData>;

interface SystemEvent<Type, Data> {
  messageType: 'system-event';
  eventType: Type;
  timestamp: number;
  data: Data;
}

export type ConnectionSystemEventType =
  | 'connection-recovered'
  | 'connection-lost'
  | 'connection-reconnect-start'
  | 'connection-reconnect-timeout'
  | 'connection-fatal';

export type SequenceChannelEventType =
  'sequence-channel-closed' | 'sequence-channel-reconnect-start' | 'sequence-channel-recovered';

export type FatalReason =
  | 'missing_session'
  | 'auth_failed'
  | 'connect_exhausted'
  | 'endpoint_unavailable'
  | 'protocol_error'
  | 'unknown';

export interface ConnectionEventMetadata {
  timestamp: number;
  configuredWsEndpoint: string;
  connectedWsEndpoint?: string;
  backupWsEndpointCount: number;
  /** A connection had been open before. */
  isReconnect?: boolean;
  fatalReason?: FatalReason;
  errorCode?: number;
  errorMessage?: string;
  reason?: string;
  retryable?: boolean;
  canManualReconnect?: boolean;
}

export interface SequenceChannelEventData {
  serviceName: string;
  resName: string;
  timestamp: number;
}

/** Log records that a page has asked for; the quote-format worker sends them without `ownership`. */
export interface LogRecordsMessage {
  messageType: 'log-records';
  app: 'drumo' | 'hqformat';
  runtime: 'sharedworker' | 'worker';
  ownership?: 'sharedworker-global' | 'page';
  records: unknown[];
}
