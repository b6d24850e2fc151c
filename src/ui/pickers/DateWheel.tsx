import { type KeyboardEvent, useEffect, useId, useLayoutEffect, useRef, useState } from 'react';
import { dateLib } from '~/app/base/text/dateLib';
import './DateWheel.css';

interface DateWheelProps {
  label: string;
  /** What a screen reader calls it, where the label alone says too little. */
  name?: string;
  /** YYYY-MM-DD */
  value: string;
  textOf: (date: string) => string;
  /** Hears of each day that passes the middle. */
  onChange: (date: string) => void;
}

/** Days that come at once, half of them before the chosen one. */
const DAYS = 30;
/** So near to an end more days come there. */
const NEAR_DAYS = 5;
/** Before the wheel is laid out. */
const ROW_PX = 36;

const daysFrom = (date: string, first: number) =>
  Array.from({ length: DAYS }, (_, index) =>
    dateLib(date)
      .add(first + index, 'day')
      .format('YYYY-MM-DD'),
  );
const daysAround = (date: string) => daysFrom(date, -DAYS / 2);

/** A day to be turned into the middle, out of as many as one likes. */
export function DateWheel({ label, name = label, value, textOf, onChange }: DateWheelProps) {
  const id = useId();
  const list = useRef<HTMLDivElement>(null);
  const [known, setDays] = useState(() => daysAround(value));
  const days = known.includes(value) ? known : daysAround(value);
  if (days !== known) setDays(days);
  const chosen = days.indexOf(value);
  /** The day that stands in the middle, and the first one, as they were when the reader last turned the wheel. */
  const shown = useRef({ middle: '', first: days[0] });
  const rowHeight = () => (list.current?.firstElementChild as HTMLElement | null)?.offsetHeight || ROW_PX;

  useLayoutEffect(() => {
    const wheel = list.current;
    if (!wheel) return;
    const { middle, first } = shown.current;
    shown.current = { middle: value, first: days[0] };
    if (middle !== value) wheel.scrollTop = chosen * rowHeight();
    // Days that come before the others move these down: the wheel goes along, in the middle of a turn, too.
    else if (first !== days[0]) wheel.scrollTop += days.indexOf(first) * rowHeight();
  }, [chosen, days, value]);

  // A sheet is laid out only after it was drawn, and may be hidden until then.
  useEffect(() => {
    const wheel = list.current;
    if (!wheel || typeof ResizeObserver === 'undefined') return undefined;
    const observer = new ResizeObserver(() => {
      wheel.scrollTop =
        Array.from(wheel.children).findIndex((day) => day.ariaSelected === 'true') * rowHeight();
    });
    observer.observe(wheel);
    return () => observer.disconnect();
  }, []);

  const turn = () => {
    const position = Math.round((list.current?.scrollTop ?? 0) / rowHeight());
    const index = Math.min(Math.max(position, 0), days.length - 1);
    if (index < NEAR_DAYS) setDays([...daysFrom(days[0], -DAYS), ...days]);
    else if (index >= days.length - NEAR_DAYS) setDays([...days, ...daysFrom(days[days.length - 1], 1)]);
    if (index === chosen) return;
    shown.current.middle = days[index];
    onChange(days[index]);
  };
  const step = (event: KeyboardEvent) => {
    const way = { ArrowUp: -1, ArrowDown: 1 }[event.key];
    if (!way) return;
    event.preventDefault();
    onChange(dateLib(value).add(way, 'day').format('YYYY-MM-DD'));
  };
  return (
    <div className="date-wheel">
      <p className="date-wheel__label" aria-hidden>
        {label}
      </p>
      <div
        ref={list}
        className="date-wheel__days"
        role="listbox"
        aria-label={name}
        aria-activedescendant={`${id}${value}`}
        tabIndex={0}
        onScroll={turn}
        onKeyDown={step}
      >
        {days.map((day) => (
          <div
            key={day}
            id={`${id}${day}`}
            className="date-wheel__day"
            role="option"
            aria-selected={day === value}
            onClick={() => onChange(day)}
          >
            {textOf(day)}
          </div>
        ))}
      </div>
    </div>
  );
}
