/*
 * Draws three weeks side by side in a scrolling box and turns a scroll to a neighbour into a new
 * date. Each scroll event restarts a short timer; when it runs out with no finger down, `settle`
 * works out which week is in sight and reports the day. The parent then passes a new Monday, and
 * the box jumps back to its middle, where that week now stands.
 */
import { type KeyboardEvent, useEffect, useLayoutEffect, useRef } from 'react';
import { addDaysToDate } from '../records/beijingTime';
import { CalendarDay } from './CalendarDay';
import type { CalendarMarks } from './useCalendarMarks';
import './WeekStrip.css';

interface WeekStripProps {
  monday: string;
  selected: string;
  today: string;
  marks: CalendarMarks;
  onDateSelect: (date: string) => void;
}

/**
 * Offsets from the chosen week, in the order of the columns; the chosen one must stay in the
 * middle, as the scroll sums count on it.
 */
const WEEKS = [-1, 0, 1];
/** The finger has gone, and so has its momentum. */
const REST_MS = 80;

/** The week of the chosen day, between the one before and the next one. Whichever comes to rest in sight is the next choice. */
export function WeekStrip({ monday, selected, today, marks, onDateSelect }: WeekStripProps) {
  const strip = useRef<HTMLDivElement>(null);
  // A ref rather than state, since the timer needs the present value and nothing drawn depends on
  // it.
  const isTouched = useRef(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);

  useLayoutEffect(() => {
    const box = strip.current;
    if (!box) return undefined;
    // Drops a pending `settle` and shows the middle week. The scroll event this causes does no
    // harm: `settle` then finds week 0 and reports nothing.
    const rest = () => {
      clearTimeout(timer.current);
      box.scrollLeft = box.clientWidth;
    };
    rest();
    if (typeof ResizeObserver === 'undefined') return undefined;
    // A new width would leave the old scroll position between two weeks.
    const observer = new ResizeObserver(rest);
    observer.observe(box);
    // Tied to the Monday: another day in the same week leaves the scroll alone, while another week
    // is centred before it is painted.
    return () => observer.disconnect();
  }, [monday]);
  useEffect(() => () => clearTimeout(timer.current), []);

  const settle = () => {
    const { scrollLeft = 0, clientWidth = 0 } = strip.current ?? {};
    // With a width of 350, a position of 0 gives -1, 350 gives 0 and 700 gives 1.
    const week = Math.round(scrollLeft / clientWidth) - 1;
    // Keeps the weekday: from 2024-05-15 the week before gives 2024-05-08. A width of 0 means
    // nothing is laid out, and a finger still down puts the matter off until it lifts.
    if (clientWidth && week && !isTouched.current) onDateSelect(addDaysToDate(selected, 7 * week));
  };
  const settleSoon = () => {
    clearTimeout(timer.current);
    timer.current = setTimeout(settle, REST_MS);
  };
  const turnByKey = (event: KeyboardEvent<HTMLElement>) => {
    // Columns to scroll to, not steps. PageUp is 0, so the check has to be for undefined rather
    // than for a falsy value.
    const week = { PageUp: 0, PageDown: 2 }[event.key];
    if (week === undefined) return;
    event.preventDefault();
    // Only scrolls; the scroll events then lead to `settle`, so keys and fingers change the date
    // the same way.
    event.currentTarget.scrollTo({ left: week * event.currentTarget.clientWidth, behavior: 'smooth' });
  };
  const touch = (isDown: boolean) => () => {
    isTouched.current = isDown;
    if (!isDown) settleSoon();
  };

  return (
    <div
      ref={strip}
      className="week-strip"
      aria-busy={marks.status === 'loading'}
      onScroll={settleSoon}
      onTouchStart={touch(true)}
      onTouchEnd={touch(false)}
      onTouchCancel={touch(false)}
      onKeyDown={turnByKey}
    >
      {WEEKS.map((week) => {
        // The columns are keyed by their offset, so a new Monday gives the same three elements new
        // days instead of moving them.
        const days = Array.from({ length: 7 }, (_, day) => addDaysToDate(monday, 7 * week + day));
        return (
          <div
            key={week}
            className="week-strip__week"
            role="group"
            aria-label={`${days[0]} — ${days[6]}`}
            aria-hidden={week !== 0}
          >
            {days.map((date) => (
              <CalendarDay
                key={date}
                date={date}
                today={today}
                hasMeeting={marks.has(date)}
                isUnknown={marks.isUnknown(date)}
                // A week that comes in has the same weekday chosen as soon as it rests.
                isMarked={date === addDaysToDate(selected, 7 * week)}
                isChosen={date === selected}
                className={date.slice(0, 7) === selected.slice(0, 7) ? '' : 'is-other-month'}
                tabIndex={week === 0 ? undefined : -1}
                onChoose={onDateSelect}
              />
            ))}
          </div>
        );
      })}
    </div>
  );
}
