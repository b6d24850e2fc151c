/** Raised on the window once for each new session; account-bound data is then loaded again. */
export const SESSION_REFRESHED_EVENT = 'orvex:session-refreshed';

/** The host's callback, an id that had changed when it was read, or the end of a recovery. */
export type SessionRefreshSource = 'native' | 'session-read' | 'session-recovery';

export interface SessionRefreshDetail {
  /** "1" when the session was renewed, else the host's code. */
  code: string;
  msg: string;
  source: SessionRefreshSource;
  /** The recovery during which the news came. */
  recoveryId?: number;
  revision: number;
}

/** One recovery, from asking the host until its new session is in place. */
export interface RecoveryScope {
  readonly id: number;
  readonly generation: number;
  notified: boolean;
  notifiedSessionId?: string;
}

interface QueuedEvent {
  generation: number;
  detail: Omit<SessionRefreshDetail, 'revision'>;
  sessionId: string | undefined;
}

let lastSessionId: string | undefined;
let generation = 0;
let revision = 0;
let scopeCount = 0;
let currentScope: RecoveryScope | undefined;
/** The success that waits for its microtask; news of the same session join it. */
let pending: QueuedEvent | undefined;

const toText = (value: unknown) => String(value ?? '');

function dispatch(event: QueuedEvent): void {
  if (pending === event) pending = undefined;
  if (event.generation !== generation || typeof window === 'undefined') return;
  revision += 1;
  const detail: SessionRefreshDetail = { ...event.detail, revision };
  try {
    window.dispatchEvent(new CustomEvent(SESSION_REFRESHED_EVENT, { detail }));
  } catch {
    // Whoever brought the news must not suffer from it.
  }
}

/** True when the waiting event tells of this session already; the host's own word outweighs what we noticed. */
function joinPending({ detail, sessionId }: QueuedEvent): boolean {
  if (!pending || pending.detail.recoveryId !== detail.recoveryId || pending.sessionId !== sessionId)
    return false;
  if (detail.source === 'native' || pending.detail.source !== 'native') Object.assign(pending.detail, detail);
  return true;
}

interface Notification {
  code?: unknown;
  msg?: unknown;
  source?: SessionRefreshSource;
  sessionId?: unknown;
}

/**
 * Tells the page of a new session, in a microtask: one renewal shows itself in up to three ways, and what is said of
 * it in one go becomes one event. A failure (any code but "1") is always told.
 */
export function notifySessionRefreshed({
  code = '1',
  msg,
  source = 'native',
  sessionId,
}: Notification): void {
  const event: QueuedEvent = {
    generation,
    detail: {
      code: toText(code),
      msg: toText(msg),
      source,
      ...(currentScope && { recoveryId: currentScope.id }),
    },
    sessionId: sessionId === undefined ? lastSessionId : toText(sessionId),
  };
  if (event.detail.code === '1') {
    if (sessionId !== undefined) lastSessionId = event.sessionId;
    const alreadyTold = currentScope?.notified && currentScope.notifiedSessionId === event.sessionId;
    if (joinPending(event) || alreadyTold) return;
    if (currentScope) {
      currentScope.notified = true;
      currentScope.notifiedSessionId = event.sessionId;
    }
    pending = event;
  }
  queueMicrotask(() => dispatch(event));
}

/** Every session id that is read passes through here, so that a change is noticed wherever it shows first. */
export function trackSessionId<T>(sessionId: T): T {
  const id = toText(sessionId);
  if (id && lastSessionId !== undefined && lastSessionId !== id) {
    notifySessionRefreshed({ source: 'session-read', sessionId: id });
  }
  lastSessionId = id;
  return sessionId;
}

export function beginSessionRecovery(): RecoveryScope {
  scopeCount += 1;
  currentScope = { id: scopeCount, generation, notified: false };
  return currentScope;
}

export const isRecoveryCurrent = (scope: RecoveryScope): boolean =>
  scope === currentScope && scope.generation === generation;

export function endSessionRecovery(
  scope: RecoveryScope,
  { success, sessionId }: { success: boolean; sessionId?: string },
): void {
  if (!isRecoveryCurrent(scope)) return;
  // Told while the scope is open, so that it is measured against what the scope has told already.
  if (success) notifySessionRefreshed({ source: 'session-recovery', sessionId });
  currentScope = undefined;
}

/** Forgets everything that belongs to the present session; events that still wait are not sent. */
export function resetSessionNotifier(): void {
  generation += 1;
  lastSessionId = undefined;
  currentScope = undefined;
  pending = undefined;
}
