import { useCallback, useLayoutEffect, useRef, useState } from 'react';
import { usePaneActivity } from './usePaneActivity';

/** State that live data changes: in a hidden pane only the latest counts, and is drawn once the pane shows. */
export function usePaneState<State>(
  initial: () => State,
): [State, (change: (state: State) => State) => void] {
  const isActive = usePaneActivity();
  const [shown, show] = useState(initial);
  const latest = useRef(shown);
  const canShow = useRef(isActive);
  useLayoutEffect(() => {
    canShow.current = isActive;
    if (isActive) show(latest.current);
  }, [isActive]);
  const update = useCallback((change: (state: State) => State) => {
    latest.current = change(latest.current);
    if (canShow.current) show(latest.current);
  }, []);
  return [shown, update];
}
