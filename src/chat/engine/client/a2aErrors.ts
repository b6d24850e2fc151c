import { NETWORK_ERROR_CODE } from '~/app/base/conversation/chatConstants';
import { isNetworkFailure } from '~/app/net/isNetworkFailure';

/** `message` is the text as it was received, since callers compare it; the summary is for people who read logs. */
export class A2AClientError extends Error {
  override name = 'A2AClientError';

  protected get summary(): string {
    return this.message;
  }

  override toString(): string {
    return this.summary;
  }
}

export class A2AClientHTTPError extends A2AClientError {
  override name = 'A2AClientHTTPError';

  constructor(
    readonly statusCode: number,
    message: string,
    /** The service refuses because a usage quota is exhausted. */
    readonly isFuseQuotaExceeded = false,
  ) {
    super(message);
  }

  protected override get summary(): string {
    return `HTTP Error ${this.statusCode}: ${this.message}`;
  }
}

export class A2AClientJSONError extends A2AClientError {
  override name = 'A2AClientJSONError';

  protected override get summary(): string {
    return `JSON Error: ${this.message}`;
  }
}

export class A2AClientJSONRPCError extends A2AClientError {
  override name = 'A2AClientJSONRPCError';

  constructor(
    readonly code: number,
    message: string,
    readonly data?: unknown,
  ) {
    super(message);
  }

  protected override get summary(): string {
    return `JSON-RPC Error ${this.code}: ${this.message}`;
  }
}

/** The service doesn't know the task; some tell it by the text alone. */
const TASK_NOT_FOUND = { code: -32001, text: /task not found/i };
/** A stop came too early: the same request succeeds a little later. */
const PREPARING_MESSAGE = 'Thread is preparing';

export const messageOf = (error: unknown): string =>
  error instanceof Error ? error.message : String((error as { message?: unknown } | null)?.message ?? error);

const hasAbortName = (error: unknown) =>
  (error as { name?: unknown } | null)?.name === 'AbortError' || messageOf(error) === 'AbortError';

/** WebKit reports an aborted body by its text alone. */
export const isStreamAbort = (error: unknown): boolean =>
  hasAbortName(error) || messageOf(error).includes('aborted');

export const isPlainAbort = hasAbortName;

export const isUnknownTask = (error: unknown): boolean =>
  error instanceof A2AClientJSONRPCError &&
  (error.code === TASK_NOT_FOUND.code || TASK_NOT_FOUND.text.test(error.message));

export const isPreparing = (error: unknown): boolean => messageOf(error) === PREPARING_MESSAGE;

/** The line broke or the service is briefly away: what was asked may well have arrived. */
export const isConnectionFailure = (error: unknown, networkErrorCode: number = NETWORK_ERROR_CODE): boolean =>
  !isStreamAbort(error) &&
  ((error instanceof A2AClientHTTPError && [networkErrorCode, 503, 504].includes(error.statusCode)) ||
    isNetworkFailure(error));

/** Session codes of the service; HTTP 401 always counts. */
export function isA2ASessionError(failure: unknown, codes: readonly number[]): boolean {
  if (typeof failure !== 'object' || failure === null) return false;
  const record = failure as Record<string, unknown>;
  const name = ['statusCode', 'status', 'code', 'errorCode'].find((key) => record[key] !== undefined);
  return name !== undefined && [401, ...codes].includes(Number(record[name]));
}
