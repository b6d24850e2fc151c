import { useCallback, useEffect, useRef, useSyncExternalStore } from 'react';
import {
  ACCOUNT_SCOPE_INVALIDATED_EVENT,
  type AccountScope,
  getAccountScope,
  isAccountScopeReadable,
} from './accountScope';
import { SESSION_REFRESHED_EVENT } from './sessionRefreshNotifier';
import { type LatestCheck, useLatest } from './useLatest';

/** Another account brings another session; hosts that don't tell of it were in front of the page meanwhile. */
const EVENTS = [ACCOUNT_SCOPE_INVALIDATED_EVENT, SESSION_REFRESHED_EVENT, 'focus', 'visibilitychange'];

/** Known as long as somebody watches it. Each look at the scope asks the host: one does for all screens. */
let present: AccountScope | undefined;
const watchers = new Set<() => void>();

const readScope = (): AccountScope => (present ??= getAccountScope());

function check(): void {
  const scope = getAccountScope();
  if (scope.epoch === present?.epoch) return;
  present = scope;
  for (const tell of watchers) tell();
}

function watchScope(tell: () => void): () => void {
  watchers.add(tell);
  if (watchers.size === 1) {
    for (const event of EVENTS) window.addEventListener(event, check);
    // The account may have changed since the first drawing.
    check();
  }
  return () => {
    watchers.delete(tell);
    if (watchers.size) return;
    for (const event of EVENTS) window.removeEventListener(event, check);
    present = undefined;
  };
}

/** The present scope, one object as long as it holds; `onChange` runs before the screen draws the next one. */
function useWatchedScope(onChange?: () => void): AccountScope {
  const notify = useRef(onChange);
  useEffect(() => {
    notify.current = onChange;
  });
  const watch = useCallback(
    (draw: () => void) =>
      watchScope(() => {
        notify.current?.();
        draw();
      }),
    [],
  );
  return useSyncExternalStore(watch, readScope, readScope);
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
