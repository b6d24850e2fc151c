import { useCallback, useRef, useState } from 'react';
import { getAccountScope, isAccountScopeCurrent } from '~/app/net/accountScope';
import { useAccountScopeGuard } from '~/app/net/useAccountScope';

interface BusyActionOptions<T> {
  /** Nothing runs unless it resolves with true. */
  confirm?: () => Promise<boolean>;
  /** Says that it has succeeded. Like `onError` it also runs when the reader has left the screen meanwhile. */
  tell?: (result: T, isCurrent: () => boolean) => unknown;
  /** Goes on from there. `isCurrent` tells, after a further wait, whether the screen and its account are still there. */
  onSuccess?: (result: T, isCurrent: () => boolean) => unknown;
  /** Words on the screen itself reach nobody once `isCurrent` says no. */
  onError?: (error: unknown, isCurrent: () => boolean) => void;
}

export interface BusyActionRunner {
  /** Whose action runs; null when none does. */
  busyId: string | null;
  /** Resolves with true when the action has succeeded. */
  run: <T>(id: string, action: () => Promise<T>, options?: BusyActionOptions<T>) => Promise<boolean>;
}

const nothing = () => undefined;

/**
 * Runs one action of a screen at a time; a second tap meanwhile does nothing. When the account changes, `reset`
 * closes what stands open and the running action's outcome reaches nobody.
 */
export function useBusyAction(reset: () => void = nothing): BusyActionRunner {
  const [busyId, setBusyId] = useState<string | null>(null);
  // Taps come faster than renders.
  const running = useRef<() => boolean>(null);
  const { guard } = useAccountScopeGuard(() => {
    running.current = null;
    setBusyId(null);
    reset();
  });

  const run = useCallback<BusyActionRunner['run']>(
    async (id, action, { confirm, tell, onSuccess, onError } = {}) => {
      if (running.current) return false;
      const isCurrent = guard('action');
      const owner = getAccountScope();
      /** What the reader looks at by now may have been loaded before the action ended. */
      const isHeard = () => {
        if (!isAccountScopeCurrent(owner)) return false;
        if (!isCurrent()) window.dispatchEvent(new CustomEvent('orvex:page-visible'));
        return true;
      };
      running.current = isCurrent;
      try {
        if (confirm && !(await confirm())) return false;
        if (!isCurrent()) return false;
        setBusyId(id);
        let result;
        try {
          result = await action();
        } catch (error) {
          if (isHeard()) onError?.(error, isCurrent);
          return false;
        }
        if (isHeard()) await tell?.(result, isCurrent);
        if (!isCurrent()) return false;
        await onSuccess?.(result, isCurrent);
        return true;
      } finally {
        if (running.current === isCurrent) {
          running.current = null;
          setBusyId(null);
        }
      }
    },
    [guard],
  );

  return { busyId, run };
}
