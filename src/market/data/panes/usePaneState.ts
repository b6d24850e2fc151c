import { useCallback, useLayoutEffect, useRef, useState } from 'react';
import { whenReleased } from '~/ui/touch/whenReleased';
import { usePaneActivity } from './usePaneActivity';

/**
 * State that live data changes. In a hidden pane, and while a finger is on the screen, only the latest counts, and is
 * drawn afterwards: a list that prices reorder stays as it is below the finger.
 */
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
  const draw = useCallback(() => {
    if (canShow.current) show(latest.current);
  }, []);
  const update = useCallback(
    (change: (state: State) => State) => {
      latest.current = change(latest.current);
      whenReleased(draw);
    },
    [draw],
  );
  return [shown, update];
}
