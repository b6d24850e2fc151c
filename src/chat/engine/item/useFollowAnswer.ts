import { type RefObject, useEffect, useRef } from 'react';
import { listScroll } from './listScroll';

/** The end of an answer is drawn bit by bit, and its pictures take a while. */
const SETTLING_MS = 1500;

/** The list follows the answer in this row while it grows. */
export function useFollowAnswer(
  containerRef: RefObject<HTMLElement | null>,
  isGrowing: boolean,
): RefObject<HTMLDivElement | null> {
  const row = useRef<HTMLDivElement>(null);
  useEffect(() => {
    const container = containerRef.current;
    if (!isGrowing || !container || !row.current) return undefined;
    const stopFollowing = listScroll(container).follow(row.current);
    return () => void setTimeout(stopFollowing, SETTLING_MS);
  }, [containerRef, isGrowing]);
  return row;
}
