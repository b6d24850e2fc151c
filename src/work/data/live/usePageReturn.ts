import { useEffect, useEffectEvent } from 'react';

/** Runs whenever the page comes into sight again: whatever was opened over it may have changed everything. */
export function usePageReturn(onReturn: () => unknown): void {
  const run = useEffectEvent(() => void onReturn());
  useEffect(() => {
    const listener = () => run();
    window.addEventListener('orvex:page-visible', listener);
    return () => window.removeEventListener('orvex:page-visible', listener);
  }, []);
}
