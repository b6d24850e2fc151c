import { useCallback, useEffect, useRef, useState } from 'react';

const SHOWN_MS = 3000;

/** Controls lie over the picture, so they go a while after the last touch. */
export function useControlsVisible(): { isVisible: boolean; show: () => void } {
  const [isVisible, setIsVisible] = useState(true);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const show = useCallback(() => {
    clearTimeout(timer.current);
    timer.current = setTimeout(() => setIsVisible(false), SHOWN_MS);
    setIsVisible(true);
  }, []);
  useEffect(() => () => clearTimeout(timer.current), []);
  return { isVisible, show };
}
