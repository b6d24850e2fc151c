import { useSyncExternalStore } from 'react';
import { isPageVisible, subscribePageVisibility } from '~/app/host/page/pageVisibility';

const LONG_MS = 30 * 60_000;

let absences = 0;
/** While the reader is here it lies ahead of all times. */
let leftAt = Number.POSITIVE_INFINITY;

function look(): void {
  if (!isPageVisible()) {
    leftAt = Math.min(leftAt, Date.now());
    return;
  }
  // Phones wake up before their line does: whatever was asked for now would fail.
  if (!navigator.onLine) return;
  if (Date.now() - leftAt >= LONG_MS) absences += 1;
  leftAt = Number.POSITIVE_INFINITY;
}

function watch(tell: () => void): () => void {
  const notice = () => {
    look();
    tell();
  };
  const unwatch = subscribePageVisibility(notice);
  window.addEventListener('online', notice);
  return () => {
    unwatch();
    window.removeEventListener('online', notice);
  };
}

/**
 * Counts how often the reader has come back after half an hour or more: what was loaded before is old by then. `useLoad`
 * and `usePages` load it again by themselves.
 */
export const useLongAbsences = (): number => useSyncExternalStore(watch, () => absences);
