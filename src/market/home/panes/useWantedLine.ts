import { useEffect, useRef, useState } from 'react';
import { whenNear } from '~/ui/whenNear';

/** As far as a finger throws a list before the lines are there. */
const AHEAD = 200;

/** Tells whether a small line is worth asking for: its pane shows, and it has been near the view. */
export function useWantedLine<Place extends Element>(active: boolean) {
  const ref = useRef<Place>(null);
  const [isNear, setIsNear] = useState(false);
  useEffect(
    () => (active && !isNear ? whenNear(ref.current, AHEAD, () => setIsNear(true)) : undefined),
    [active, isNear],
  );
  return { ref, isWanted: isNear && active };
}
