import { type RefObject, startTransition, useLayoutEffect, useState } from 'react';
import { listScroll } from './listScroll';

/** Screens above and below the one that the reader sees in which rows are drawn. */
const AHEAD = 1.5;
/** Part of a screen that the list may move before they are looked at again. */
const STEP = 0.5;
/** Hundreds of long tables take more than a phone has: with so many elements, rows give theirs back. */
const MANY_ELEMENTS = 60_000;
/** Screens above and below the reader in which they keep them, so that he seldom comes to a row that has none. */
const KEPT = 20;
/** What was unfolded, typed or marked in a row would go with its elements. */
const USES = ['click', 'input', 'selectstart'];

const isEmpty = (row: HTMLElement) => row.hasAttribute('data-empty');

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
 *
 * Returns the entries of `data` whose rows are to be drawn empty, with `data-empty`: as long as they rest, they are as high
 * as before. There are none without `mayEmpty`, which says of an entry that nobody else needs it now and that it can be
 * drawn anew at any time.
 */
export function useRestingRows<Entry>(
  containerRef: RefObject<HTMLElement | null>,
  listRef: RefObject<HTMLElement | null>,
  rowClass: string,
  data: readonly Entry[],
  mayEmpty?: (entry: Entry) => boolean,
): ReadonlySet<Entry> {
  const [emptied, setEmptied] = useState<ReadonlySet<Entry>>(() => new Set());
  useLayoutEffect(() => {
    const container = containerRef.current;
    if (!container || !listRef.current) return undefined;
    const rows = [...listRef.current.querySelectorAll<HTMLElement>(`:scope > .${rowClass}`)];
    // The last one may be growing.
    rows.pop()?.removeAttribute('data-rests');
    let awake = rows.filter((row) => !row.hasAttribute('data-rests'));
    let seenAt: number | undefined;

    const noteUse = ({ target }: Event) =>
      rows.find((row) => row.contains(target as Node))?.toggleAttribute('data-used', true);
    const empty = (isMeant: (row: HTMLElement, place: number) => boolean) =>
      setEmptied(new Set(data.filter((_, place) => rows[place] && isMeant(rows[place], place))));
    /** Those at which the reader looks are filled first, the others as soon as there is time. */
    const fillAndEmpty = (near: HTMLElement[], top: number, bottom: number) => {
      if (near.some(isEmpty)) {
        empty((row) => isEmpty(row) && !near.includes(row));
        return;
      }
      const isFull = container.getElementsByTagName('*').length > MANY_ELEMENTS;
      const [first, last] = [rowBelow(rows, top), rowBelow(rows, bottom)];
      const isLeft = (row: HTMLElement, place: number) =>
        (place < first || place > last) &&
        !!mayEmpty?.(data[place]) &&
        (isEmpty(row) || (isFull && !row.hasAttribute('data-used')));
      if (rows.some((row, place) => isEmpty(row) !== isLeft(row, place)))
        startTransition(() => empty(isLeft));
    };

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
      fillAndEmpty(near, top - clientHeight * KEPT, bottom + clientHeight * KEPT);
      const resting = near.filter((row) => row.hasAttribute('data-rests') && !isEmpty(row));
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
    for (const use of USES) container.addEventListener(use, noteUse, { capture: true, passive: true });
    return () => {
      container.removeEventListener('scroll', look);
      for (const use of USES) container.removeEventListener(use, noteUse, { capture: true });
    };
  }, [containerRef, listRef, rowClass, data, mayEmpty, emptied]);
  return emptied;
}
