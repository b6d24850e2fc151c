import { useEffect, useRef, useState } from 'react';

/** The click comes a little after the finger has gone. */
const AFTER_TOUCH_MS = 100;

/**
 * What is pressed is what was seen: `shown` stays as it is while a finger is down on the element that gets `holdProps`.
 * Else a list whose order follows prices would put a neighbour under the tap.
 */
export function useStill<T>(value: T) {
  const [held, setHeld] = useState<{ value: T } | null>(null);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);
  const release = () => {
    clearTimeout(timer.current);
    timer.current = setTimeout(() => setHeld(null), AFTER_TOUCH_MS);
  };
  const holdProps = {
    onPointerDown() {
      clearTimeout(timer.current);
      setHeld((before) => before ?? { value });
    },
    onPointerUp: release,
    onPointerCancel: release,
    onPointerLeave: release,
  };
  return { shown: held ? held.value : value, holdProps };
}
