import { useCallback, useRef, useState } from 'react';
import { useAccountScopeGuard } from '~/app/net/useAccountScope';

interface BusyActionOptions<T> {
  /** Nothing runs unless it resolves with true. */
  confirm?: () => Promise<boolean>;
  /** `isCurrent` tells, after a further wait, whether the screen and its account are still there. */
  onSuccess?: (result: T, isCurrent: () => boolean) => unknown;
  onError?: (error: unknown) => void;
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
    async (id, action, { confirm, onSuccess, onError } = {}) => {
      if (running.current) return false;
      const isCurrent = guard('action');
      running.current = isCurrent;
      try {
        if (confirm && !(await confirm())) return false;
        if (!isCurrent()) return false;
        setBusyId(id);
        let result;
        try {
          result = await action();
        } catch (error) {
          if (isCurrent()) onError?.(error);
          return false;
        }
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
