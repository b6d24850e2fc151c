import { useEffect, useRef, useState } from 'react';
import { type AccountScope, isAccountScopeReadable, watchAccount, watchedAccountScope } from './accountScope';
import { type LatestCheck, useLatest } from './useLatest';

/**
 * The present scope, one object as long as it holds; `onChange` runs before the screen draws the next one. All screens
 * draw it in one go: none is set up anew only to be thrown away by another one around it.
 */
function useWatchedScope(onChange?: () => void): AccountScope {
  const [scope, setScope] = useState(watchedAccountScope);
  const notify = useRef(onChange);
  useEffect(() => {
    notify.current = onChange;
  });
  useEffect(() => {
    const unwatch = watchAccount((change) => {
      if (change !== 'user') return;
      notify.current?.();
      setScope(watchedAccountScope());
    });
    // It may have changed since the first drawing.
    setScope(watchedAccountScope());
    return unwatch;
  }, []);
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
