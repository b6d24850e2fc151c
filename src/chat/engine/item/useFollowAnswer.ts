import { type RefObject, useEffect, useRef } from 'react';
import { listScroll } from './listScroll';

/** The list follows the answer in this row while it grows. */
export function useFollowAnswer(
  containerRef: RefObject<HTMLElement | null>,
  isGrowing: boolean,
): RefObject<HTMLDivElement | null> {
  const row = useRef<HTMLDivElement>(null);
  useEffect(() => {
    const container = containerRef.current;
    if (!isGrowing || !container || !row.current) return undefined;
    return listScroll(container).follow(row.current);
  }, [containerRef, isGrowing]);
  return row;
}
