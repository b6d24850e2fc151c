import { getuserinfofun } from '~/app/host/hostUser';
import { resolveSessionId } from './resolveSessionId';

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

let lastIdentity: string | undefined;
let lastAnonymousSession: string | undefined;
let epoch = 0;
let readsRetired = false;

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

/** Asks the host each time: take it once per load or render, never per row. */
export function getAccountScope(): AccountScope {
  const identity = readIdentity();
  const anonymousSession = identity === ANONYMOUS ? readSession() : undefined;
  if (identity !== lastIdentity || anonymousSession !== lastAnonymousSession) {
    lastIdentity = identity;
    lastAnonymousSession = anonymousSession;
    epoch += 1;
    readsRetired = false;
  }
  return Object.freeze({ identity, epoch, readable: !readsRetired, hasSession: !!anonymousSession });
}

type MaybeScope = AccountScope | null | undefined;

const isSame = (scope: MaybeScope, current: AccountScope) =>
  scope?.identity === current.identity && scope.epoch === current.epoch;

export const isAccountScopeCurrent = (scope: MaybeScope): boolean =>
  !!scope && isSame(scope, getAccountScope());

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
  getAccountScope();
  epoch += 1;
  readsRetired = retireReads;
  const scope = getAccountScope();
  window.dispatchEvent(new Event(ACCOUNT_SCOPE_INVALIDATED_EVENT));
  return scope;
}
