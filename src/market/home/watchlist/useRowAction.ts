import { useCallback, useLayoutEffect, useRef } from 'react';

/** One function for good that does what `act` does now: rows that get it aren't drawn anew at each push. */
export function useRowAction<Args extends unknown[]>(act: (...args: Args) => void): (...args: Args) => void {
  const latest = useRef(act);
  useLayoutEffect(() => {
    latest.current = act;
  });
  return useCallback((...args: Args) => latest.current(...args), []);
}
