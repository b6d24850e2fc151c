import { type RefObject, useLayoutEffect } from 'react';
import { listScroll } from './listScroll';

/** Screens above and below the one that the reader sees in which rows are drawn. */
const AHEAD = 1.5;
/** Part of a screen that the list may move before they are looked at again. */
const STEP = 0.5;

/** The first row that reaches below the edge. */
function rowBelow(rows: HTMLElement[], edge: number): number {
  let from = 0;
  let to = rows.length;
  while (from < to) {
    const middle = (from + to) >> 1;
    if (rows[middle].getBoundingClientRect().bottom > edge) to = middle;
    else from = middle + 1;
  }
  return from;
}

function rest(rows: HTMLElement[]): void {
  // Read all before changing any: each change would have the list laid out for the next one.
  const heights = rows.map((row) => row.getBoundingClientRect().height);
  rows.forEach((row, index) => {
    row.style.setProperty('contain-intrinsic-size', `auto ${heights[index]}px`);
    row.toggleAttribute('data-rests', true);
  });
}

/**
 * Rows far from what the reader sees keep their place and their height, but are neither laid out nor painted. Near ones
 * are left as they are, since such a row would also hold its menus and layers within its own bounds. `rowClass` is that of
 * the list's children that rest; its styles skip those that have `data-rests`.
 */
export function useRestingRows(
  containerRef: RefObject<HTMLElement | null>,
  listRef: RefObject<HTMLElement | null>,
  rowClass: string,
  data: readonly unknown[],
): void {
  useLayoutEffect(() => {
    const container = containerRef.current;
    if (!container || !listRef.current) return undefined;
    const rows = [...listRef.current.querySelectorAll<HTMLElement>(`:scope > .${rowClass}`)];
    // The last one may be growing.
    rows.pop()?.removeAttribute('data-rests');
    let awake = rows.filter((row) => !row.hasAttribute('data-rests'));
    let seenAt: number | undefined;

    const look = () => {
      const { clientHeight, scrollTop } = container;
      // A covered list has no height, and comes back as it was.
      if (!clientHeight || (seenAt !== undefined && Math.abs(scrollTop - seenAt) < clientHeight * STEP))
        return;
      seenAt = scrollTop;
      const { top, bottom } = container.getBoundingClientRect();
      const near = rows.slice(
        rowBelow(rows, top - clientHeight * AHEAD),
        rowBelow(rows, bottom + clientHeight * AHEAD) + 1,
      );
      rest(awake.filter((row) => !near.includes(row)));
      awake = near;
      const resting = near.filter((row) => row.hasAttribute('data-rests'));
      if (!resting.length) return;
      // A part that arrived while its row rested makes it taller than it was.
      const seen = rows[rowBelow(rows, top)] ?? resting[0];
      const scroll = listScroll(container);
      const earlierTop = scroll.topOf(seen);
      for (const row of resting) row.removeAttribute('data-rests');
      if (Math.abs(scroll.topOf(seen) - earlierTop) > 1) scroll.keepRow(seen, earlierTop);
    };
    look();
    container.addEventListener('scroll', look, { passive: true });
    return () => container.removeEventListener('scroll', look);
  }, [containerRef, listRef, rowClass, data]);
}
