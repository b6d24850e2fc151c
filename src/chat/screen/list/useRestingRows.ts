import { type RefObject, useEffect } from 'react';

/** Screens above and below the reader in which rows are awake. */
const SCREENS_AWAKE = 1.5;

/** The first row that reaches below this line; rows stand in their order. */
function firstBelow(rows: Element[], line: number): number {
  let [low, high] = [0, rows.length];
  while (low < high) {
    const middle = (low + high) >> 1;
    if (rows[middle].getBoundingClientRect().bottom > line) high = middle;
    else low = middle + 1;
  }
  return low;
}

/**
 * Rows far from what the reader sees keep their place and their height, but are neither laid out nor painted. Near ones
 * are left as they are, since such a row would also hold its menus and layers within its own bounds. Found by their
 * places after each scroll: observers of hundreds of rows would cost time in every frame, for every key.
 */
export function useRestingRows(
  containerRef: RefObject<HTMLElement | null>,
  listRef: RefObject<HTMLElement | null>,
  shown: readonly unknown[],
): void {
  useEffect(() => {
    const container = containerRef.current;
    const rows = [...(listRef.current?.querySelectorAll<HTMLElement>(':scope > .chat-list-round') ?? [])];
    // The last one may be growing.
    rows.pop()?.removeAttribute('data-rests');
    if (!container || rows.length === 0) return undefined;
    const awake = new Set(rows.filter((row) => !row.hasAttribute('data-rests')));

    const update = () => {
      const { top, bottom, height } = container.getBoundingClientRect();
      // A covered list has no height, and comes back as it was.
      if (height === 0) return;
      const first = firstBelow(rows, top - SCREENS_AWAKE * height);
      const end = firstBelow(rows, bottom + SCREENS_AWAKE * height) + 1;
      const near = new Set(rows.slice(first, end));
      const tired = [...awake].filter((row) => !near.has(row));
      const heights = tired.map((row) => row.getBoundingClientRect().height);
      tired.forEach((row, position) => {
        row.style.setProperty('--row-height', `${heights[position]}px`);
        row.setAttribute('data-rests', '');
        awake.delete(row);
      });
      for (const row of near) {
        row.removeAttribute('data-rests');
        awake.add(row);
      }
    };
    update();
    container.addEventListener('scroll', update, { passive: true });
    return () => container.removeEventListener('scroll', update);
  }, [containerRef, listRef, shown]);
}
