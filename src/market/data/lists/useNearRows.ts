import { type RefObject, useLayoutEffect, useState } from 'react';
import { flushSync } from 'react-dom';

/** Above and below what is in view. */
const ROWS_AROUND = 4;
/** Rows come and go by so many at once: a finger that moves by one needn't wait for the next. */
const STEP = 4;
/** Whoever passes more at once has jumped, and isn't on his way any further. */
const FASTEST = 40;

function scrollerOf(element: HTMLElement): HTMLElement {
  for (let box = element.parentElement; box; box = box.parentElement) {
    if (/auto|scroll/.test(getComputedStyle(box).overflowY)) return box;
  }
  return document.documentElement;
}

/** The rows of a list that are near the view, in whichever box scrolls: the first one, and the first one after them. */
export function useNearRows(
  list: RefObject<HTMLElement | null>,
  rowHeight: number,
): [from: number, to: number] {
  const [first, setFirst] = useState(0);
  /** Where a list in motion will be when it next tells. On a slow phone a fling would else show empty rows. */
  const [next, setNext] = useState(0);
  const [inView, setInView] = useState(0);
  useLayoutEffect(() => {
    const element = list.current;
    if (!element) return undefined;
    const scroller = scrollerOf(element);
    let latest = 0;
    const follow = () => {
      // The document itself moves up when it scrolls. A list that still lies below the view has its first rows, too.
      const passed = Math.max(0, scroller.getBoundingClientRect().top) - element.getBoundingClientRect().top;
      const now = Math.max(0, Math.floor(passed / rowHeight / STEP) * STEP);
      setFirst(now);
      setNext(Math.abs(now - latest) > FASTEST ? now : 2 * now - latest);
      latest = now;
    };
    const measure = () => {
      setInView(Math.ceil(scroller.clientHeight / rowHeight));
      follow();
    };
    measure();
    // What lies above may still grow.
    const observer = new ResizeObserver(measure);
    for (const part of [scroller, ...Array.from(scroller.children)]) observer.observe(part);
    // The whole page scrolls as its document, which tells the window only.
    const listener = () => flushSync(follow);
    window.addEventListener('scroll', listener, { capture: true, passive: true });
    return () => {
      observer.disconnect();
      window.removeEventListener('scroll', listener, { capture: true });
    };
  }, [list, rowHeight]);
  return [
    Math.max(0, Math.min(first, next) - ROWS_AROUND),
    Math.max(first, next) + inView + STEP + ROWS_AROUND,
  ];
}
