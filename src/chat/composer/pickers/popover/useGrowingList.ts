import { type RefObject, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { whenNear } from '~/ui/whenNear';

/** Somewhat more than fits into the tallest picker. */
const STEP = 16;
/** Further rows come this many pixels before one scrolls to them. */
const AHEAD = 400;

interface GrowingList<Item> {
  shown: readonly Item[];
  /** For an empty element behind the last row. */
  endRef: RefObject<HTMLDivElement | null>;
}

/**
 * Draws a long list as far as one has scrolled, so that a search costs the same however much there is to find. Keep
 * the same array while nothing in it changes: another one starts at its top.
 */
export function useGrowingList<Item>(items: readonly Item[]): GrowingList<Item> {
  const endRef = useRef<HTMLDivElement>(null);
  const [drawn, setDrawn] = useState({ items, count: STEP });
  const count = drawn.items === items ? drawn.count : STEP;

  useLayoutEffect(() => {
    const list = endRef.current?.parentElement;
    if (list?.scrollTop) list.scrollTop = 0;
  }, [items]);

  useEffect(() => {
    if (count >= items.length) return undefined;
    return whenNear(endRef.current, AHEAD, () => setDrawn({ items, count: count + STEP }));
  }, [items, count]);

  return { shown: items.length > count ? items.slice(0, count) : items, endRef };
}
