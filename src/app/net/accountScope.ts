import { getuserinfofun } from '~/app/host/hostUser';
import { resolveSessionId } from './resolveSessionId';
import { SESSION_REFRESHED_EVENT } from './sessionRefreshNotifier';

/** Raised on the window after every invalidation; cached account data is then dropped. */
export const ACCOUNT_SCOPE_INVALIDATED_EVENT = 'orvex-account-scope-invalidated';

const ANONYMOUS = 'anonymous';

/** The stamp that account data carries: taken before a read, tested after it. */
export interface AccountScope {
  readonly identity: string;
  /** Grows with every change of account and every invalidation. */
  readonly epoch: number;
  /** False between the start of a logout and its end. */
  readonly readable: boolean;
  /** Whether a user without identity has at least a session; not asked for others. */
  readonly hasSession: boolean;
}

/** One object as long as it holds. */
let latest: AccountScope | undefined;
let lastAnonymousSession: string | undefined;
/** Of the present user, from before the host named him: some do so only a while after the start. */
let unnamed: AccountScope | undefined;
/** In which a logout began. A later one is somebody's again, be it the same user's. */
let retiredSession = '';

function readIdentity(): string {
  try {
    const user = getuserinfofun();
    const id: unknown = user.loginname || user.userid || user.id || user.phone || user.accountID;
    if (typeof id === 'number' && Number.isFinite(id)) return String(id);
    return (typeof id === 'string' && id.trim()) || ANONYMOUS;
  } catch {
    return ANONYMOUS;
  }
}

function readSession(): string {
  try {
    return resolveSessionId();
  } catch {
    return '';
  }
}

function renew(identity: string, readable: boolean): AccountScope {
  const hasSession = !!lastAnonymousSession;
  unnamed = undefined;
  latest = Object.freeze({ identity, epoch: (latest?.epoch ?? 0) + 1, readable, hasSession });
  retiredSession = readable ? '' : readSession();
  return latest;
}

function hasSignedInAgain({ readable }: AccountScope): boolean {
  if (readable) return false;
  const session = readSession();
  return !!session && session !== retiredSession;
}

/** Asks the host each time: take it once per load or render, never per row. */
export function getAccountScope(): AccountScope {
  const identity = readIdentity();
  const anonymousSession = identity === ANONYMOUS ? readSession() : undefined;
  const isSameUser = identity === latest?.identity && anonymousSession === lastAnonymousSession;
  if (latest && isSameUser && !hasSignedInAgain(latest)) return latest;
  const before = latest;
  const isOnlyNamed = before?.readable && before.hasSession && readSession() === lastAnonymousSession;
  lastAnonymousSession = anonymousSession;
  // Whoever has noticed it may be in the middle of drawing or sending.
  if (watchers.size) queueMicrotask(look);
  renew(identity, true);
  if (isOnlyNamed) unnamed = before;
  return latest!;
}

/** The scope with which the present user has come. It stays when the host only now names him. */
export function getArrivalScope(): AccountScope {
  const present = getAccountScope();
  return unnamed ?? present;
}

type MaybeScope = AccountScope | null | undefined;

const isSame = (scope: MaybeScope, current: AccountScope) =>
  [current, unnamed].some((one) => one && scope?.identity === one.identity && scope.epoch === one.epoch);

export const isAccountScopeCurrent = (scope: MaybeScope): boolean =>
  !!scope && isSame(scope, getAccountScope());

/** Whether what bears this identity is the present user's. */
export const isPresentIdentity = (identity: unknown): boolean =>
  identity === getAccountScope().identity || (!!unnamed && identity === ANONYMOUS);

export function isAccountScopeReadable(scope: MaybeScope): boolean {
  if (!scope) return false;
  const current = getAccountScope();
  return isSame(scope, current) && current.readable;
}

/** Whether there is anybody whose data could be read or written. */
export const canUseAccountScope = (scope: MaybeScope): boolean =>
  isAccountScopeReadable(scope) && (scope?.identity !== ANONYMOUS || scope.hasSession);

/** Outdates every scope taken so far. A logout retires reads until the next account, or until it has failed. */
export function invalidateAccountScope({ retireReads = false } = {}): AccountScope {
  // A change of account that nobody has noticed yet comes first.
  const scope = renew(getAccountScope().identity, !retireReads);
  window.dispatchEvent(new Event(ACCOUNT_SCOPE_INVALIDATED_EVENT));
  return scope;
}

/**
 * "user": another account, a logout, or its failure. "session": the same account goes on under a new session. "name":
 * only now the host tells who has been there from the start.
 */
export type AccountChange = 'user' | 'session' | 'name';

interface Watcher {
  tell: (change: AccountChange) => void;
  everyMs: number;
}

const watchers = new Set<Watcher>();
let seen: { scope: AccountScope; identity: string; session: string } | undefined;
let timer: ReturnType<typeof setInterval> | undefined;

/** Hosts that change the user without a word do so while they cover the page. */
const LOOK_AT = [
  ACCOUNT_SCOPE_INVALIDATED_EVENT,
  SESSION_REFRESHED_EVENT,
  'focus',
  'visibilitychange',
  'orvex:page-visible',
  // Another page of the phone has written, perhaps for somebody else.
  'storage',
];

function look(): void {
  const before = seen;
  const { identity } = getAccountScope();
  seen = { scope: getArrivalScope(), identity, session: readSession() };
  if (!before) return;
  let change: AccountChange;
  if (seen.scope !== before.scope) change = 'user';
  else if (identity !== before.identity) change = 'name';
  else if (seen.session !== before.session) change = 'session';
  else return;
  // Whoever is told may watch anew.
  const told = [...watchers];
  for (const { tell } of told) tell(change);
}

function schedule(): void {
  clearInterval(timer);
  const everyMs = Math.min(...[...watchers].map((watcher) => watcher.everyMs));
  if (Number.isFinite(everyMs)) timer = setInterval(look, everyMs);
}

/**
 * Tells when somebody else is signed in, or a new session has come, until it is undone. The page looks when the phone
 * tells of either, when it is shown again, and whenever anybody asks for the scope; who needs to know sooner says how often.
 */
export function watchAccount(
  tell: (change: AccountChange) => void,
  { everyMs = Number.POSITIVE_INFINITY }: { everyMs?: number } = {},
): () => void {
  const watcher = { tell, everyMs };
  if (!watchers.size) {
    for (const event of LOOK_AT) window.addEventListener(event, look);
    look();
  }
  // Long lists have one for each picture.
  const isTimed = Number.isFinite(everyMs);
  watchers.add(watcher);
  if (isTimed) schedule();
  return () => {
    watchers.delete(watcher);
    if (isTimed) schedule();
    if (watchers.size) return;
    for (const event of LOOK_AT) window.removeEventListener(event, look);
    seen = undefined;
  };
}

/** What whoever watches was told last: each look asks the host, and one does for all screens. */
export const watchedAccountScope = (): AccountScope => seen?.scope ?? unnamed ?? latest ?? getAccountScope();

/**
 * False when somebody else has signed in without a word, and the screens are only about to be told: nothing that they
 * hold may be sent in his name. Some hosts know who the user is only a while after the start; that is nobody else.
 */
export function isKnownAccount(): boolean {
  const { identity = ANONYMOUS } = seen ?? {};
  return identity === ANONYMOUS || identity === getAccountScope().identity;
}
