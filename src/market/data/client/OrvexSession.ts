import { getAccountScope, watchAccount } from '~/app/net/accountScope';
import { requestGet } from '~/app/net/requestLayer';
import { resolveSessionId } from '~/app/net/resolveSessionId';
import type { FatalEvent } from '~/assets/webdataclient/HalvoWebDataClient';
import { dataClientBridge } from './dataClientBridge';
import { emitSessionDiagnostic, errorDiagnosticFields } from './sessionDiagnostics';

// Sees to it that the market-data client runs with a valid key before anybody asks it for something:
// isDataRuntimeAvailable, then ensureDataSession, then the request.

let lookup: Promise<string> | null = null;
/** Whose key it is: rights to quotes hang on the account. */
let keyOwner = '';
/** The key of the latest successful start, and who was signed in. */
let readyKey = '';
let readyOwner = '';
let followsFailures = false;
/** The connection has failed for good: nobody but the next start brings it back. */
let isGivenUp = false;
const starts = new Map<string, Promise<void>>();

/** Asks for the key that the market-data gateway accepts; "" when the reply holds none. */
export async function requestDataSessionId(): Promise<string> {
  const reply = Object(await requestGet({ url: '/api/auth/session' }));
  return String(reply.sessionId || reply.user?.sessionId || reply.session?.sessionId || '').trim();
}

async function lookUpSessionId(): Promise<string> {
  const hasSession = resolveSessionId().trim() !== '';
  if (!hasSession) {
    emitSessionDiagnostic({
      event: 'host_session_missing',
      level: 'warn',
      source: 'host_bridge',
      op: 'getsessionid',
      hasSession,
    });
  }
  const call = { source: 'session_api', op: 'resolve_session' };
  try {
    const id = await requestDataSessionId();
    if (!id) {
      emitSessionDiagnostic({ event: 'session_api_empty', level: 'warn', ...call, hasSession: false });
    }
    return id;
  } catch (error) {
    const fields = errorDiagnosticFields(error);
    const isRefused = fields.httpStatus === 401 || fields.httpStatus === 403;
    emitSessionDiagnostic({
      event: isRefused ? 'session_auth_failed' : 'session_api_failed',
      level: 'error',
      ...call,
      hasSession,
      ...fields,
    });
    lookup = null;
    return '';
  }
}

/** The key for the market-data client, asked for once; "" when there is none. Never rejects. */
export function resolveDataSessionId(): Promise<string> {
  const { identity } = getAccountScope();
  if (identity !== keyOwner) lookup = null;
  keyOwner = identity;
  lookup ??= lookUpSessionId();
  return lookup;
}

/** Lists that stay open go on with the key of whoever has signed in. */
function followAccount(): void {
  if (readyKey && getAccountScope().identity !== keyOwner) ensureDataSession().catch(() => undefined);
}

/** Hosts bring their own library, whose events name their members differently and may wrap them. */
function readFatalEvent(event: FatalEvent) {
  const wrapped = Object(event) as { data?: unknown };
  const fields = Object(wrapped.data ?? wrapped) as Record<string, unknown>;
  const text = (...names: string[]) => String(names.map((name) => fields[name]).find(Boolean) ?? '');
  return {
    fatalReason: text('fatalReason', 'reason', 'code'),
    connectionSource: text('connectionSource', 'source'),
    httpStatus: text('httpStatus', 'status'),
    errorMessage: text('message', 'errorMessage'),
  };
}

const FATAL_EVENTS: Record<string, string> = {
  missing_session: 'halvo_missing_session',
  auth_failed: 'halvo_auth_failed',
};

function onConnectionFatal(event: FatalEvent): void {
  const fields = readFatalEvent(event);
  const reason = fields.fatalReason.toLowerCase();
  isGivenUp = true;
  // The gateway accepts this key no more.
  if (reason === 'auth_failed') lookup = null;
  emitSessionDiagnostic({
    event: FATAL_EVENTS[reason] ?? 'halvo_connection_fatal',
    level: 'error',
    source: 'halvo',
    op: 'connection_fatal',
    hasSession: readyKey !== '',
    ...fields,
  });
}

function installFatalCallback(): void {
  const { addConnectionFatalCallback } = dataClientBridge();
  if (followsFailures || typeof addConnectionFatalCallback !== 'function') return;
  try {
    addConnectionFatalCallback(onConnectionFatal);
    watchAccount(followAccount);
    followsFailures = true;
  } catch (error) {
    emitSessionDiagnostic({
      event: 'halvo_fatal_callback_install_failed',
      level: 'error',
      source: 'halvo',
      op: 'install_fatal_callback',
      ...errorDiagnosticFields(error),
    });
  }
}

const isConnected = () => {
  const { isInitializedV2, isConnectedV2 } = dataClientBridge();
  return isInitializedV2?.() === true && isConnectedV2?.() === true;
};

/**
 * "lost" while the client tries to come back, "given-up" once nobody but a new start can bring it back. A connection that
 * was another user's is no good to this one.
 */
export function connectionState(): 'open' | 'lost' | 'given-up' {
  if (readyOwner !== getAccountScope().identity) return 'given-up';
  if (isConnected()) return 'open';
  return isGivenUp ? 'given-up' : 'lost';
}

async function startClient(sessionKey: string): Promise<void> {
  const { isInitializedV2, initWebDataClient, reconnectWebDataClient } = dataClientBridge();
  const op = isInitializedV2?.() ? 'reconnect' : 'init';
  const call = { source: 'halvo', op, hasSession: true };
  try {
    if (op === 'init') {
      if (!(await initWebDataClient?.({ sessionKey }))) throw new Error('initWebDataClient returned false');
    } else if ((await reconnectWebDataClient?.({ sessionKey })) === false) {
      throw new Error('reconnectWebDataClient returned false');
    }
  } catch (error) {
    const fields = errorDiagnosticFields(error);
    emitSessionDiagnostic({ event: `halvo_${op}_failed`, level: 'error', ...call, ...fields });
    throw error;
  }
  emitSessionDiagnostic({ event: `halvo_${op}_done`, level: 'info', ...call });
}

function startOnce(sessionId: string): Promise<void> {
  const running = starts.get(sessionId);
  if (running) return running;
  const start = startClient(sessionId)
    .then(() => {
      readyKey = sessionId;
      isGivenUp = false;
    })
    .finally(() => starts.delete(sessionId));
  starts.set(sessionId, start);
  return start;
}

/** Resolves with the key once the client is connected with it; a client that lost its connection starts again. */
export async function ensureDataClientReady(
  sessionId: string,
  owner = getAccountScope().identity,
): Promise<string> {
  installFatalCallback();
  if (!sessionId) {
    emitSessionDiagnostic({
      event: 'session_missing',
      level: 'warn',
      source: 'halvo_session',
      op: 'ensure_ready',
      hasSession: false,
    });
    throw new Error('missing sessionId');
  }
  if (sessionId !== readyKey || !isConnected()) await startOnce(sessionId);
  readyOwner = owner;
  return sessionId;
}

export async function ensureDataSession(): Promise<string> {
  installFatalCallback();
  const { identity } = getAccountScope();
  return ensureDataClientReady(await resolveDataSessionId(), identity);
}
