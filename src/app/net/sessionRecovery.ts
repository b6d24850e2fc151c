import { parseUrl } from '~/app/base/links/parseUrl';
import { identityHash } from '~/app/base/text/identityHash';
import { refreshSession } from '~/app/host/hostBridge';
import { writeChatLog } from '~/app/host/tracking/writeChatLog';
import { getAccountScope, isPresentIdentity } from './accountScope';
import { resolveSessionId } from './resolveSessionId';
import { beginSessionRecovery, endSessionRecovery, isRecoveryCurrent } from './sessionRefreshNotifier';

/** Service codes for a session that is no longer valid; HTTP 401 says the same. */
export const SESSION_ERROR_CODES: readonly unknown[] = Object.freeze([10010, 10011]);

/** The host doesn't tell when its new session is in place. */
const REFRESH_WAIT_MS = 2500;

type Bag = Record<string, unknown> | null | undefined;

/**
 * The first code that a reply or a failure names. An HTTP status comes before a service's code: what fails with 500
 * is no session error, whatever its body says.
 */
function readErrorCode(value: unknown): unknown {
  let code = value;
  if (typeof value !== 'number' && typeof value !== 'string') {
    const record = value as Bag;
    const response = record?.responseData as Bag;
    // Some services write `status: false`, which is no code.
    code = [
      record?.statusCode,
      record?.status,
      (record?.error as Bag)?.code,
      record?.errorCode,
      record?.code,
      (response?.error as Bag)?.code,
      response?.errorCode,
      response?.code,
    ].find((one) => typeof one === 'number' || (typeof one === 'string' && one));
  }
  if (code === undefined || code === '') return null;
  return Number.isNaN(Number(code)) ? code : Number(code);
}

export function isSessionError(value: unknown): boolean {
  const code = readErrorCode(value);
  return code === 401 || SESSION_ERROR_CODES.includes(code);
}

const hashForLog = (id: string) => identityHash(id) || 'empty';

/** An address for the log, also behind a label like "requestGet:GET:". Queries carry tokens and are cut off first. */
export function redactLogSource(source: unknown): string {
  const text = String(source || 'unknown').split(/[?#]/, 1)[0];
  const start = text.search(/https?:\/\/|\//i);
  if (start < 0) return text;
  const label = text.slice(0, start);
  const address = text.slice(start);
  const url = parseUrl(address, 'https://page.invalid');
  return url ? label + (address.startsWith('/') ? '' : url.host) + url.pathname : text;
}

const logToHost = (level: 'info' | 'warn' | 'error', record: object) =>
  writeChatLog(record, { channel: 'native', tag: 'OrvexSession', level });

interface RefreshReason {
  source?: string;
  error?: unknown;
}

async function refreshSessionNow({ source, error }: RefreshReason): Promise<boolean> {
  const scope = beginSessionRecovery();
  try {
    const place = redactLogSource(source);
    const before = resolveSessionId();
    const dispatched = Boolean(refreshSession());
    logToHost(dispatched ? 'warn' : 'error', {
      event: 'session_refresh_start',
      source: place,
      errorCode: readErrorCode(error),
      session: hashForLog(before),
      dispatched,
    });
    if (!dispatched) return false;
    await new Promise((resolve) => setTimeout(resolve, REFRESH_WAIT_MS));
    if (!isRecoveryCurrent(scope)) return true;
    const after = resolveSessionId();
    logToHost('info', {
      event: 'session_refresh_wait_complete',
      source: place,
      before: hashForLog(before),
      after: hashForLog(after),
      changed: after !== before,
    });
    endSessionRecovery(scope, { success: after !== '' && after !== before, sessionId: after });
    return true;
  } finally {
    endSessionRecovery(scope, { success: false });
  }
}

let refreshInFlight: Promise<boolean> | undefined;

/** Asks the host for a new session, once for all who need one now; false when the host can't be asked. */
export function refreshSessionOnce(reason: RefreshReason = {}): Promise<boolean> {
  refreshInFlight ??= refreshSessionNow(reason).finally(() => {
    refreshInFlight = undefined;
  });
  return refreshInFlight;
}

/** The session that a call goes out with, and whose it is. */
export const presentSession = () => ({ id: resolveSessionId(), account: getAccountScope().identity });

/**
 * True when a call that met an invalid session is worth repeating: with a session that others have renewed meanwhile,
 * else with one that the host is asked for. Nobody's call is repeated as somebody else.
 */
export async function hasNewSession(
  sent: ReturnType<typeof presentSession>,
  reason: RefreshReason,
): Promise<boolean> {
  const id = resolveSessionId();
  if (!isPresentIdentity(sent.account)) return false;
  if (id && id !== sent.id) return true;
  return (await refreshSessionOnce(reason)) && isPresentIdentity(sent.account);
}

interface RetryOptions {
  enabled?: boolean;
  source?: string;
  maxRetries?: number;
  /**
   * False for what changes something: nobody knows how far it has got. The renewed session serves the next one, and this
   * one keeps its outcome.
   */
  repeats?: boolean;
}

/** Repeats what met an invalid session, with a new one. The last reply or failure goes to the caller as it is. */
export async function withSessionRetry<T>(
  attempt: () => Promise<T>,
  { enabled = true, source = 'http', maxRetries = 2, repeats = true }: RetryOptions = {},
): Promise<T> {
  for (let retries = 0; ; retries += 1) {
    const sent = presentSession();
    const mayRepeat = async (outcome: unknown) =>
      enabled &&
      retries < maxRetries &&
      isSessionError(outcome) &&
      (await hasNewSession(sent, { source, error: outcome })) &&
      repeats;
    let result: T;
    try {
      result = await attempt();
    } catch (error) {
      if (await mayRepeat(error)) continue;
      throw error;
    }
    if (!(await mayRepeat(result))) return result;
  }
}
