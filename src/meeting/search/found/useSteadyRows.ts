import { type RefObject, useLayoutEffect, useRef } from 'react';

interface Place {
  row: HTMLElement;
  top: number;
}

const placesIn = (box: Element): Place[] =>
  Array.from(box.querySelectorAll<HTMLElement>('[data-meeting-id]'), (row) => ({ row, top: row.offsetTop }));

/**
 * Keeps the rows around one that moves to another group where they are on the screen: first those behind it. `list`
 * is the only child of the element that scrolls, and `rows` what it shows.
 */
export function useSteadyRows(rows: unknown): RefObject<HTMLDivElement | null> {
  const list = useRef<HTMLDivElement>(null);
  const places = useRef<Place[]>([]);
  useLayoutEffect(() => {
    const box = list.current?.parentElement;
    if (!box) return;
    const { scrollTop, clientHeight } = box;
    const inSight = places.current.filter(({ top }) => top >= scrollTop && top < scrollTop + clientHeight);
    // A row that has moved is another element by now.
    const moved = inSight.findIndex(({ row }) => !row.isConnected);
    const near = [...inSight.slice(moved + 1), ...inSight.slice(0, Math.max(0, moved)).reverse()];
    const anchor = near.find(({ row }) => row.isConnected);
    // At the beginning of the list what comes first is wanted in sight.
    if (anchor && scrollTop > 0) {
      const shift = anchor.row.offsetTop - anchor.top;
      if (shift) box.scrollTop = scrollTop + shift;
    }
    places.current = placesIn(box);
  }, [rows]);
  return list;
}
