import { isRecord, numberOf, recordOf } from '~/app/base/records/read';
import { joinSignals } from '~/app/net/joinSignals';
import { sessionHeaders } from '~/app/net/sessionHeaders';
import { assertKnownAccount } from '~/app/net/runAccountScopedRequest';
import { isSessionError, withSessionRetry } from '~/app/net/sessionRecovery';
import { translate } from '~/i18n/translate';
import { assertWorkIdentity, currentWorkIdentity } from './workIdentity';
import { invalidateAfterWrite } from './workRequestCache';

const BASE = '/aggregation/api/v1';
const SESSION_EXPIRED = 401;

/** The message is the service's, in words for the user. */
export class WorkApiError extends Error {
  override readonly name = 'WorkApiError';

  constructor(
    message: string,
    readonly status: number,
    readonly code?: unknown,
  ) {
    super(message);
  }
}

/** It was deleted, or is closed to the user. */
export const isMissing = (error: unknown): boolean =>
  error instanceof WorkApiError && [403, 404].includes(error.status);

export interface WorkRequestOptions {
  query?: Record<string, string | number | boolean | null | undefined>;
  body?: unknown;
  signal?: AbortSignal;
}

function addressOf(path: string, query: WorkRequestOptions['query'] = {}): string {
  const parameters = new URLSearchParams();
  for (const [name, value] of Object.entries(query)) {
    if (value !== undefined && value !== null && value !== '') parameters.append(name, String(value));
  }
  const search = String(parameters);
  return `${BASE}${path}${search && `?${search}`}`;
}

/** Undefined for an empty reply and for null. */
function parse(text: string): unknown {
  try {
    return (JSON.parse(text) as unknown) ?? undefined;
  } catch {
    return text || undefined;
  }
}

function failureOf(reply: unknown, status: number): WorkApiError {
  const { message, detail, error, code } = recordOf(reply);
  const words = [message, recordOf(detail).message, detail, recordOf(error).message];
  const text = words.find((word): word is string => typeof word === 'string' && word !== '');
  return new WorkApiError(
    text ?? translate('work.requestFailed', { status }),
    status,
    recordOf(detail).code ?? code,
  );
}

/** Asks the work service for the present user. Resolves with what it writes, unread. */
export async function workRequest(
  method: string,
  path: string,
  { query, body, signal }: WorkRequestOptions = {},
): Promise<unknown> {
  const identity = currentWorkIdentity();
  const isRead = method === 'GET';
  if (!isRead) assertKnownAccount();
  let refusal: unknown;

  const attempt = async (): Promise<unknown> => {
    // Nobody knows how far a write has got: the renewed session serves the next one.
    if (refusal && !isRead) throw refusal;
    assertWorkIdentity(identity);
    const joined = joinSignals([identity.signal, signal]);
    try {
      const response = await fetch(addressOf(path, query), {
        method,
        credentials: 'include',
        cache: 'no-store',
        signal: joined.signal,
        headers: {
          ...(body !== undefined && { 'Content-Type': 'application/json' }),
          ...sessionHeaders(),
        },
        ...(body !== undefined && { body: JSON.stringify(body) }),
      });
      const text = await response.text();
      assertWorkIdentity(identity);
      const reply = parse(text);
      if (!response.ok) throw failureOf(reply, response.status);
      // An expired session is told with status 200, too.
      if (isRecord(reply) && isSessionError(reply)) throw failureOf(reply, SESSION_EXPIRED);
      // So does the gateway of what else has failed.
      const { success, code } = recordOf(reply);
      if (success === false) throw failureOf(reply, numberOf(code) ?? response.status);
      return reply;
    } catch (error) {
      if (isSessionError(error)) refusal = error;
      throw error;
    } finally {
      joined.release();
      // Also after a failure: perhaps only the answer was lost.
      invalidateAfterWrite(method, path, body);
    }
  };
  return withSessionRetry(attempt, { source: `work:${path}`, maxRetries: isRead ? 2 : 1 });
}
