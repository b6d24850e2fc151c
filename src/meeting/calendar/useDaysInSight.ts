import { type RefObject, useEffect, useEffectEvent, useRef, useState } from 'react';
import { useReturn } from '~/ui/useReturn';
import { addDaysToDate } from '../records/beijingTime';

/** Whoever scrolls on doesn't want to know. */
const PAUSE_MS = 120;

/** The weeks that one sees at least a part of, from their first to their last day. */
function daysInSight(column: HTMLElement): [first: string, last: string] | undefined {
  const { top, bottom } = column.getBoundingClientRect();
  const weeks = [...column.querySelectorAll<HTMLElement>('[data-week]')].filter((week) => {
    const box = week.getBoundingClientRect();
    return box.bottom > top && box.top < bottom;
  });
  const [first, last] = [weeks[0]?.dataset.week, weeks.at(-1)?.dataset.week];
  return first && last ? [first, addDaysToDate(last, 6)] : undefined;
}

/** Asks for the marks of the days that a column of months shows, whenever it has come to rest. */
export function useDaysInSight(
  column: RefObject<HTMLElement | null>,
  loadDays: (first: string, last: string) => Promise<void>,
  isReady: boolean,
) {
  const [hasFailed, setHasFailed] = useState(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const round = useRef(0);

  const load = async () => {
    const days = column.current?.clientHeight && isReady ? daysInSight(column.current) : undefined;
    if (!days) return;
    round.current += 1;
    const mine = round.current;
    setHasFailed(false);
    const failed = await loadDays(...days).then(
      () => false,
      () => true,
    );
    if (mine === round.current) setHasFailed(failed);
  };
  const loadSoon = () => {
    clearTimeout(timer.current);
    timer.current = setTimeout(() => void load(), PAUSE_MS);
  };
  const start = useEffectEvent(loadSoon);
  useEffect(() => start(), [isReady]);
  useEffect(() => () => clearTimeout(timer.current), []);
  useReturn(loadSoon);
  return { loadSoon, hasFailed, retry: () => void load() };
}
