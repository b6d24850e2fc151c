import { useCallback, useEffect, useRef } from 'react';
import { useTapPause } from '~/ui/touch/useTapPause';
import type { Meeting } from '../records/Meeting';
import type { useMeetingStars } from './useMeetingStars';

/**
 * Taps on stars in a list whose rows go or move with them: the next row is under the second tap of a double one. Always
 * the same function.
 */
export function useStarTaps(
  { changes, toggle }: ReturnType<typeof useMeetingStars>,
  isMoving = true,
): (meeting: Meeting) => void {
  const pause = useTapPause();
  const seen = useRef(changes);
  useEffect(() => {
    if (isMoving && seen.current !== changes) pause.begin();
    seen.current = changes;
  }, [isMoving, pause, changes]);
  return useCallback((meeting: Meeting) => void (pause.isOver() && toggle(meeting)), [pause, toggle]);
}
