import { type RefObject, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';

/** Months by their number since the year 0: from January of the year 100 to December of 9998. */
const [FIRST_MONTH, LAST_MONTH] = [1200, 119_987];
const EDGE_PX = 100;

const monthNumber = (month: string) => Number(month.slice(0, 4)) * 12 + Number(month.slice(5, 7)) - 1;
const monthText = (number: number) =>
  `${String(Math.floor(number / 12)).padStart(4, '0')}-${String((number % 12) + 1).padStart(2, '0')}`;

/** Months around one of them, of which more come as one scrolls towards either end. Each has its name in `data-month`. */
export function useMonthColumn(column: RefObject<HTMLElement | null>, anchor: string, onResize: () => void) {
  const [months, setMonths] = useState(() => {
    const number = monthNumber(anchor);
    return { first: number - 1, last: number + 3 };
  });
  const isPlaced = useRef(false);
  /** Of the column, while an earlier month comes in above the reader. */
  const heightBefore = useRef(0);

  const place = useEffectEvent(() => {
    const box = column.current;
    if (!box?.clientHeight) return;
    const month = box.querySelector<HTMLElement>(`[data-month="${anchor}"]`);
    if (!isPlaced.current && month) box.scrollTo(0, month.offsetTop);
    isPlaced.current = true;
    onResize();
  });
  // A sheet is laid out only after it was drawn.
  useEffect(() => {
    if (!column.current || typeof ResizeObserver === 'undefined') return undefined;
    const observer = new ResizeObserver(() => place());
    observer.observe(column.current);
    return () => observer.disconnect();
  }, [column]);

  const keepPlace = useEffectEvent(() => {
    const box = column.current;
    if (box && heightBefore.current) box.scrollBy(0, box.scrollHeight - heightBefore.current);
    heightBefore.current = 0;
  });
  useLayoutEffect(() => keepPlace(), [months.first]);

  const grow = () => {
    const box = column.current;
    if (!box?.clientHeight || !isPlaced.current) return;
    const { scrollTop, scrollHeight, clientHeight } = box;
    if (scrollTop < EDGE_PX && months.first > FIRST_MONTH && !heightBefore.current) {
      heightBefore.current = scrollHeight;
      setMonths({ ...months, first: months.first - 1 });
    } else if (scrollHeight - scrollTop - clientHeight < clientHeight && months.last < LAST_MONTH) {
      setMonths({ ...months, last: months.last + 1 });
    }
  };
  const names = Array.from({ length: months.last - months.first + 1 }, (_, index) =>
    monthText(months.first + index),
  );
  return { months: names, grow };
}
