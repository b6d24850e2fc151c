import { useEffect, useRef, useState } from 'react';
import {
  ACCOUNT_SCOPE_INVALIDATED_EVENT,
  type AccountScope,
  getAccountScope,
  isAccountScopeCurrent,
  isAccountScopeReadable,
} from './accountScope';
import { SESSION_REFRESHED_EVENT } from './sessionRefreshNotifier';
import { type LatestCheck, useLatest } from './useLatest';

/** Another account brings another session, so these two events tell of every change. */
const EVENTS = [ACCOUNT_SCOPE_INVALIDATED_EVENT, SESSION_REFRESHED_EVENT];

/** The present scope, one object as long as it holds; `onChange` runs before the screen draws the next one. */
function useWatchedScope(onChange?: () => void): AccountScope {
  const [scope, setScope] = useState(getAccountScope);
  const notify = useRef(onChange);

  useEffect(() => {
    notify.current = onChange;
  });

  useEffect(() => {
    const check = () => {
      if (isAccountScopeCurrent(scope)) return;
      notify.current?.();
      setScope(getAccountScope());
    };
    // The account may have changed between the first drawing and now.
    check();
    for (const event of EVENTS) window.addEventListener(event, check);
    return () => {
      for (const event of EVENTS) window.removeEventListener(event, check);
    };
  }, [scope]);

  return scope;
}

interface WatchedAccountScope {
  /** A new object means another account: load again. */
  scope: AccountScope;
  isActive: (scope: AccountScope) => boolean;
}

export function useAccountScope(): WatchedAccountScope {
  return { scope: useWatchedScope(), isActive: isAccountScopeReadable };
}

interface AccountScopeGuard {
  /** Takes a check for a load or an action; see `useLatest`. */
  guard: (key: string) => LatestCheck;
  /** Load again when it changes. */
  revision: number;
}

/** For screens with account data: `reset` empties them as soon as the account changes. */
export function useAccountScopeGuard(reset: () => void): AccountScopeGuard {
  const guard = useLatest();
  const { epoch } = useWatchedScope(reset);
  return { guard, revision: epoch };
}
