import { A2AClientHTTPError, A2AClientJSONRPCError } from './a2aErrors';
import type { A2AMessage, JsonRpcRequest, JsonRpcResponse, ResubscribeParams } from '../protocol/StreamEvent';

const INTERNAL_ERROR = -32603;
/** Body of an HTTP error that reports an exhausted usage quota. */
const QUOTA_ERROR = { errorCode: 20012, index: 'FUSE' };

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null;

/** The answer itself, checked for an error only: callers know what they asked for. */
export function resultOrThrow<Result>(answer: unknown): JsonRpcResponse<Result> {
  // Some services write `error: null` beside a result.
  if (isRecord(answer) && (answer.error ?? undefined) !== undefined) {
    const error = isRecord(answer.error) ? answer.error : {};
    throw new A2AClientJSONRPCError(
      Number(error.code ?? INTERNAL_ERROR),
      String(error.message ?? 'Unknown JSON-RPC error'),
      error.data,
    );
  }
  return answer as JsonRpcResponse<Result>;
}

export async function httpFailure(response: Response): Promise<A2AClientHTTPError> {
  let quotaExceeded = false;
  try {
    const body: unknown = JSON.parse(await response.text());
    quotaExceeded =
      isRecord(body) && body.errorCode === QUOTA_ERROR.errorCode && body.index === QUOTA_ERROR.index;
  } catch {
    // An unreadable body reports no quota.
  }
  return new A2AClientHTTPError(response.status, response.statusText, quotaExceeded);
}

interface KnownParams {
  id?: string;
  contextId?: string;
  message?: Partial<A2AMessage>;
  taskQueryParams?: { id?: string }[];
}

const paramsOf = (request: JsonRpcRequest) => (request.params ?? {}) as KnownParams;

/** The gateway sends all requests for one task to the same server. */
export function routingKeyOf(request: JsonRpcRequest): string {
  const { id, taskQueryParams } = paramsOf(request);
  return id ?? taskQueryParams?.[0]?.id ?? '';
}

export function streamRoutingKeyOf(request: JsonRpcRequest): string {
  const { id, message } = paramsOf(request);
  return message?.taskId ?? id ?? '';
}

/** The task that a streaming request starts or follows, when both of its ids are known. */
export function taskParamsOf(request: JsonRpcRequest): ResubscribeParams | undefined {
  const { id, contextId, message } = paramsOf(request);
  const task =
    request.method === 'message/stream'
      ? { id: message?.taskId, contextId: message?.contextId }
      : { id, contextId };
  if (!['message/stream', 'tasks/resubscribe'].includes(request.method)) return undefined;
  return task.id && task.contextId ? { id: task.id, contextId: task.contextId } : undefined;
}
