import { useCallback, useEffect, useRef, useSyncExternalStore } from 'react';
import { type AccountScope, isAccountScopeReadable, watchAccount, watchedAccountScope } from './accountScope';
import { type LatestCheck, useLatest } from './useLatest';

/** The present scope, one object as long as it holds; `onChange` runs before the screen draws the next one. */
function useWatchedScope(onChange?: () => void): AccountScope {
  const notify = useRef(onChange);
  useEffect(() => {
    notify.current = onChange;
  });
  const watch = useCallback(
    (draw: () => void) =>
      watchAccount((change) => {
        if (change !== 'user') return;
        notify.current?.();
        draw();
      }),
    [],
  );
  return useSyncExternalStore(watch, watchedAccountScope, watchedAccountScope);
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
