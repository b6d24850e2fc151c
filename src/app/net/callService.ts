import { isSuccess } from '~/app/base/records/isSuccess';
import { type Fields, isRecord, numberOf, recordOf, textOf } from '~/app/base/records/read';
import { request, requestGet } from './requestLayer';
import { withSessionRetry } from './sessionRecovery';

/** The one way in which `callService` fails. Screens choose their words by the code. */
export class ServiceError extends Error {
  /** Of a reply that wasn't OK. */
  readonly status?: number;
  /** What the service answered, if anything. */
  readonly reply?: unknown;

  /** The code is the service's own, else the HTTP status, else one of the words below. */
  constructor(
    readonly code: number | string,
    { status, reply, cause }: { status?: number; reply?: unknown; cause?: unknown } = {},
  ) {
    super(textOf(recordOf(reply).message) || `Service failed with ${code}`, { cause });
    this.name = 'ServiceError';
    this.status = status;
    this.reply = reply;
  }
}

interface RequestParts {
  url: string;
  /** GET by default. */
  method?: string;
  params?: object;
  headers?: Record<string, string>;
  signal?: AbortSignal;
  useGlobalController?: boolean;
}

type Send = (
  parts: RequestParts & { method: string; retryOnSessionError: false; includeErrorBody: true },
) => Promise<unknown>;

export interface ServiceCall<Data> extends RequestParts {
  /** Makes what the caller works with from the reply's `data`, or from a reply without an envelope. */
  read: (data: unknown, reply: unknown) => Data;
  /** Whether the call may run a second time, after the session was renewed. By default only GET may. */
  repeats?: boolean;
  /** For services that need another request function. */
  send?: Send;
}

const sendJson: Send = (parts) =>
  parts.method === 'GET'
    ? requestGet(parts)
    : request({ ...parts, params: parts.params ?? {}, swallowHttpError: false });

function codeIn(reply: unknown, otherwise: number | string): number | string {
  const code = textOf(recordOf(reply).code);
  return !code || isSuccess({ code }) ? otherwise : (numberOf(code) ?? code);
}

/** The request functions reject with a status, a record, or what the platform throws. */
function transportError(failure: unknown): ServiceError {
  const { name, status, statusCode, body, responseData }: Fields = Object(failure);
  const known = numberOf(failure) ?? numberOf(status ?? statusCode);
  if (!known) return new ServiceError(name === 'AbortError' ? 'aborted' : 'offline', { cause: failure });
  const reply = body ?? responseData;
  return new ServiceError(codeIn(reply, known), { status: known, reply });
}

/** `code` may be missing; one that is there must tell of success. */
function dataOf(reply: unknown): unknown {
  if (reply === null || reply === undefined) throw new ServiceError('empty');
  if (!isRecord(reply)) return reply;
  const hasCode = (reply.code ?? undefined) !== undefined;
  if (hasCode ? !isSuccess(reply) : reply.success === false) {
    throw new ServiceError(codeIn(reply, 'refused'), { reply });
  }
  return 'data' in reply ? reply.data : reply;
}

/**
 * Asks a service and hands over what `read` makes of its answer. Services tell of an expired session by status 401, or
 * in an envelope that comes with status 200; it is renewed once then.
 */
export async function callService<Data>({
  read,
  method = 'GET',
  repeats = method === 'GET',
  send = sendJson,
  ...parts
}: ServiceCall<Data>): Promise<Data> {
  const attempt = async () => {
    const reply = await send({
      ...parts,
      method,
      retryOnSessionError: false,
      includeErrorBody: true,
    }).catch((failure: unknown) => {
      throw transportError(failure);
    });
    return { reply, data: dataOf(reply) };
  };
  const source = `callService:${method}:${parts.url}`;
  const { data, reply } = await withSessionRetry(attempt, { source, maxRetries: 1, repeats });
  try {
    return read(data, reply);
  } catch (cause) {
    throw new ServiceError('unreadable', { reply, cause });
  }
}
