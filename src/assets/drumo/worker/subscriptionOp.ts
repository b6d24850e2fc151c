import type { TableFrame } from '../frames/TableFrame';

/** Ties a request's log records together, from the caller's own id to the worker's. */
export interface TraceContext {
  drumoUUID: string;
  upstreamRequestId: string;
  sequenceId?: number;
}

export type PushResult =
  { ok: true; frame: TableFrame } | { ok: false; errorCode: number; errorMessage: string };

/** Called for every push of the subscription and for every one that failed. */
export type PushCallback = (subId: number, result: PushResult) => void;

export type SubscriptionOp =
  | {
      kind: 'create';
      sql: string;
      cb: PushCallback;
      /** The subscription comes back by itself after its channel was lost. */
      autoSubForDisconnect: boolean;
      traceContext: TraceContext;
    }
  | { kind: 'modify'; subId: number; sql: string; traceContext: TraceContext }
  | { kind: 'delete' | 'pause' | 'resume'; subId: number };

export interface SubscriptionOpResult {
  /** For a create, the id that the codec gave. */
  subId: number;
  /** 0 = done. */
  errorCode: number;
  /** Only for a create that went to one service. */
  svcName?: string;
}
