import { useCallback, useRef } from 'react';
import { toggleRouteHeader } from '~/ui/header/routeHeaderSwitch';

const TAPS = 20;

/** Whoever taps the title twenty times switches between the page's title bar and the host's. */
export function useHeaderSwitch(): () => void {
  const taps = useRef(0);
  return useCallback(() => {
    taps.current += 1;
    if (taps.current < TAPS) return;
    taps.current = 0;
    toggleRouteHeader();
  }, []);
}
