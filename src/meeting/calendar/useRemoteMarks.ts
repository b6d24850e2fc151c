import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { SheetAction } from '~/ui/sheet/SheetDescriptor';
import { addDaysToDate } from '../records/beijingTime';

type DayRange = readonly [first: string, last: string];

/** Days with a meeting from `start` to `end`, but for those of which nothing is known. */
export interface MarksOfDays {
  start: string;
  end: string;
  records: readonly { date: string }[];
  missing: readonly DayRange[];
}

/** What the screen below answers to a request of the sheet. */
export type MarksAnswer = { id: string } & (MarksOfDays | { error: true });

/** It answers requests for no more days at once. */
export const MOST_DAYS = 93;
const LIMIT_MS = 90_000;

export function coveredRanges({ start, end, missing }: MarksOfDays): DayRange[] {
  const covered: DayRange[] = [];
  let from = start;
  for (const [first, last] of missing) {
    if (first > from) covered.push([from, addDaysToDate(first, -1)]);
    from = addDaysToDate(last, 1);
  }
  return from <= end ? [...covered, [from, end]] : covered;
}

interface Pending {
  id: string;
  end: (failure?: Error) => void;
}

/**
 * The days with meetings, for a calendar that may stand in a page of the phone's own: whoever has opened it knows them,
 * and is asked by its actions.
 */
export function useRemoteMarks(
  initial: MarksOfDays | undefined,
  answer: MarksAnswer | undefined,
  onAction: (action: SheetAction) => void,
) {
  const [known, setKnown] = useState(() => ({
    dates: new Set(initial?.records.map(({ date }) => date)),
    covered: initial ? coveredRanges(initial) : [],
  }));
  const pending = useRef<Pending>(undefined);
  const isClosed = useRef(false);
  const count = useRef(0);
  /** One after another: an answer takes the place of the one before it. */
  const running = useRef<Promise<void>>(undefined);
  const newest = useRef<object>(undefined);

  const take = useEffectEvent((marks: MarksAnswer) => {
    if (marks.id !== pending.current?.id) return;
    if ('error' in marks) return pending.current.end(new Error('Calendar request failed'));
    setKnown(({ dates, covered }) => ({
      dates: new Set([...dates, ...marks.records.map(({ date }) => date)]),
      covered: [...covered, ...coveredRanges(marks)],
    }));
    pending.current.end();
  });
  useEffect(() => {
    if (answer) take(answer);
  }, [answer]);
  useEffect(() => {
    isClosed.current = false;
    return () => {
      isClosed.current = true;
      pending.current?.end(new Error('Calendar closed'));
    };
  }, []);

  const ask = (start: string, end: string) =>
    new Promise<void>((resolve, reject) => {
      if (isClosed.current) return reject(new Error('Calendar closed'));
      count.current += 1;
      const id = `calendar-${count.current}`;
      const finish = (failure?: Error) => {
        clearTimeout(timer);
        pending.current = undefined;
        if (failure) reject(failure);
        else resolve();
      };
      const timer = setTimeout(() => finish(new Error('Calendar request timed out')), LIMIT_MS);
      pending.current = { id, end: finish };
      onAction({ name: 'calendar-load', payload: { id, start, end } });
      return undefined;
    });

  const askAll = async (first: string, last: string) => {
    for (let from = first; from <= last; from = addDaysToDate(from, MOST_DAYS)) {
      const to = addDaysToDate(from, MOST_DAYS - 1);
      await ask(from, to < last ? to : last);
    }
  };

  const loadDays = async (first: string, last: string) => {
    const mine = {};
    newest.current = mine;
    if (running.current) {
      await running.current;
      // The reader has scrolled past these days before their turn came.
      if (newest.current !== mine) return;
    }
    const asked = askAll(first, last);
    const end = () => {
      running.current = undefined;
    };
    running.current = asked.then(end, end);
    await asked;
  };

  return {
    loadDays,
    hasMeeting: (date: string) => known.dates.has(date),
    isUnknown: (date: string) => !known.covered.some(([from, to]) => from <= date && date <= to),
  };
}
