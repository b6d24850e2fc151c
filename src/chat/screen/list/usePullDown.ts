import { type RefObject, useEffect, useState } from 'react';

/** Pixels that a finger must draw the list down. */
const ENOUGH = 72;

export type PullState = 'idle' | 'pulling' | 'enough' | 'refreshing' | 'complete';

const COMPLETE_MS = 500;

/** Drawing the list down at its top refreshes it; `refresh` tells whether that brought anything. Only listens, so that scrolling never waits for the page. */
export function usePullDown(
  containerRef: RefObject<HTMLElement | null>,
  refresh: () => Promise<boolean>,
): PullState {
  const [state, setState] = useState<PullState>('idle');

  useEffect(() => {
    const container = containerRef.current;
    if (!container) return undefined;
    let startY: number | undefined;
    let isEnough = false;
    let isRefreshing = false;
    let timer: ReturnType<typeof setTimeout>;
    const begin = ({ touches }: TouchEvent) => {
      isEnough = false;
      const isPull = !isRefreshing && container.scrollTop <= 0 && touches.length === 1;
      startY = isPull ? touches[0].clientY : undefined;
    };
    const move = ({ touches }: TouchEvent) => {
      if (startY === undefined) return;
      const way = touches[0].clientY - startY;
      isEnough = way > ENOUGH && container.scrollTop <= 0;
      setState(isEnough ? 'enough' : way > ENOUGH / 3 && container.scrollTop <= 0 ? 'pulling' : 'idle');
    };
    const end = async () => {
      if (startY === undefined) return;
      startY = undefined;
      if (!isEnough) {
        setState('idle');
        return;
      }
      clearTimeout(timer);
      isRefreshing = true;
      setState('refreshing');
      const hasNews = await refresh();
      isRefreshing = false;
      setState(hasNews ? 'complete' : 'idle');
      timer = setTimeout(() => setState('idle'), COMPLETE_MS);
    };
    const endPull = () => void end();
    container.addEventListener('touchstart', begin, { passive: true });
    container.addEventListener('touchmove', move, { passive: true });
    container.addEventListener('touchend', endPull);
    container.addEventListener('touchcancel', endPull);
    return () => {
      clearTimeout(timer);
      container.removeEventListener('touchstart', begin);
      container.removeEventListener('touchmove', move);
      container.removeEventListener('touchend', endPull);
      container.removeEventListener('touchcancel', endPull);
    };
  }, [containerRef, refresh]);

  return state;
}
