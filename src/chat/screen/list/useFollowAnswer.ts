import { type RefObject, useEffect, useRef } from 'react';
import { listScroll } from '~/chat/engine/item/listScroll';

/** The end of an answer is drawn bit by bit, and its pictures take a while. */
const SETTLING_MS = 4000;

/** The list follows the answer in this row while it grows. */
export function useFollowAnswer(
  containerRef: RefObject<HTMLElement | null>,
  isGrowing: boolean,
): RefObject<HTMLDivElement | null> {
  const row = useRef<HTMLDivElement>(null);
  useEffect(() => {
    const container = containerRef.current;
    if (!isGrowing || !container || !row.current) return undefined;
    const scroll = listScroll(container);
    const element = row.current;
    const stopFollowing = scroll.follow(element);
    return () => {
      stopFollowing();
      if (element.isConnected) scroll.settle(element, SETTLING_MS);
    };
  }, [containerRef, isGrowing]);
  return row;
}
