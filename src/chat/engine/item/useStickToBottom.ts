import { useEffect, useLayoutEffect, useRef, type RefObject } from 'react';

/** Pixels from the end up to which a reader counts as following the answer. */
const FOLLOWING_DISTANCE = 80;

/** Keeps the end of a growing answer in view, unless the reader has scrolled away from it. */
export function useStickToBottom(
  containerRef: RefObject<HTMLElement | null>,
  isGrowing: boolean,
  content: unknown,
): void {
  const follows = useRef(true);

  useEffect(() => {
    const container = containerRef.current;
    if (!isGrowing || !container) return undefined;
    const update = () => {
      const { scrollHeight, scrollTop, clientHeight } = container;
      follows.current = scrollHeight - scrollTop - clientHeight < FOLLOWING_DISTANCE;
    };
    container.addEventListener('scroll', update, { passive: true });
    return () => container.removeEventListener('scroll', update);
  }, [containerRef, isGrowing]);

  useLayoutEffect(() => {
    const container = containerRef.current;
    if (isGrowing && follows.current && container) container.scrollTop = container.scrollHeight;
  }, [containerRef, isGrowing, content]);
}
