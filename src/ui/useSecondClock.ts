import { useEffect, useState } from 'react';

const TICK_MS = 1000;
const listeners = new Set<(now: number) => void>();
let timer: ReturnType<typeof setInterval> | undefined;

function watchSeconds(listener: (now: number) => void): () => void {
  listeners.add(listener);
  timer ??= setInterval(() => {
    const now = Date.now();
    for (const tell of listeners) tell(now);
  }, TICK_MS);
  return () => {
    listeners.delete(listener);
    if (listeners.size) return;
    clearInterval(timer);
    timer = undefined;
  };
}

/**
 * The time in milliseconds, followed second by second while `isRunning`, then kept. All users share one timer, so that
 * twenty running steps are drawn together instead of one by one.
 */
export function useSecondClock(isRunning: boolean): number {
  const [now, setNow] = useState(Date.now);
  useEffect(() => (isRunning ? watchSeconds(setNow) : undefined), [isRunning]);
  return now;
}
