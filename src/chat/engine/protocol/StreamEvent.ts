import type { UIPatchOp, UIState } from './UIState';

/** The A2A protocol: JSON-RPC 2.0 by HTTP POST, answered by one document or by a stream of events. */
export interface JsonRpcRequest<Params = unknown> {
  jsonrpc: '2.0';
  method: string;
  params: Params;
  /** The client gives a random one where it is missing. */
  id?: string;
}

export interface JsonRpcResponse<Result = unknown> {
  jsonrpc?: '2.0';
  id?: string | null;
  result?: Result | null;
  error?: { code?: number; message?: string; data?: unknown };
}

/** "canceled" and "cancelled" both occur and mean the same. */
export type TaskState =
  | 'submitted'
  | 'working'
  | 'input-required'
  | 'auth-required'
  | 'completed'
  | 'failed'
  | 'rejected'
  | 'canceled'
  | 'cancelled'
  | 'unknown';

/** Only parts whose `type` is "ui" or "ui_patch" carry the answer. */
export interface MessagePart {
  kind: 'text' | 'data';
  text?: string;
  data?: { __ui__?: UIState; __ui_patch__?: UIPatchOp[]; [name: string]: unknown };
  metadata?: { type?: string; [name: string]: unknown };
}

/** A question on its way out, or one that a task keeps in its history. */
export interface A2AMessage {
  messageId: string;
  role: 'user' | 'agent';
  kind: 'message';
  parts: MessagePart[];
  contextId?: string;
  taskId?: string;
  referenceTaskIds?: string[];
}

export interface TaskStatus {
  state?: TaskState;
  /** ISO 8601 date and time. */
  timestamp?: string;
  message?: { messageId?: string; parts?: MessagePart[] };
}

export interface Artifact {
  /** "UIState" holds the whole answer. */
  name?: string;
  parts?: MessagePart[];
}

/** Work agents keep their files in a repository of their own. */
interface ResultMetadata {
  repoId?: string;
  [name: string]: unknown;
}

export interface A2ATask {
  kind: 'task';
  id: string;
  contextId?: string;
  status?: TaskStatus;
  history?: A2AMessage[];
  artifacts?: Artifact[];
  metadata?: ResultMetadata;
}

export type StreamResult =
  | { kind: 'message'; messageId?: string; parts?: MessagePart[]; metadata?: ResultMetadata }
  | { kind: 'artifact-update'; artifact?: Artifact; metadata?: ResultMetadata }
  | { kind: 'status-update'; status?: TaskStatus; final?: boolean; metadata?: ResultMetadata }
  | A2ATask;

export type StreamEvent = JsonRpcResponse<StreamResult>;

/** Names a running or finished task: the params of "tasks/resubscribe", "tasks/get" and "tasks/cancel". */
export interface ResubscribeParams {
  id: string;
  contextId: string;
}

export interface MessageStreamParams {
  message: A2AMessage;
  configuration?: {
    acceptedOutputModes: string[];
    pushNotification?: { url: string };
    pushNotificationConfig?: { url: string };
  };
  metadata: { agentCard: Record<string, never>; activatedSkills: string[] };
}
