import {
  type CSSProperties,
  type KeyboardEvent,
  useEffect,
  useEffectEvent,
  useId,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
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
/**
 * Rows left free above the first day, for those that come before it. They may come while the wheel is still turning,
 * and nothing could move it along then.
 */
const FREE_ROWS = 120 * DAYS;
/** Before the wheel is laid out. */
const ROW_PX = 36;

const daysFrom = (date: string, first: number) =>
  Array.from({ length: DAYS }, (_, index) =>
    dateLib(date)
      .add(first + index, 'day')
      .format('YYYY-MM-DD'),
  );
const around = (date: string) => ({ days: daysFrom(date, -DAYS / 2), free: FREE_ROWS });

/** A day to be turned into the middle, out of as many as one likes. */
export function DateWheel({ label, name = label, value, textOf, onChange }: DateWheelProps) {
  const id = useId();
  const list = useRef<HTMLDivElement>(null);
  const [known, setKnown] = useState(() => around(value));
  const shown = known.days.includes(value) ? known : around(value);
  if (shown !== known) setKnown(shown);
  const { days, free } = shown;
  const chosen = days.indexOf(value);
  /** The day to which the reader has turned the wheel. */
  const middle = useRef('');
  const rowHeight = () => (list.current?.firstElementChild as HTMLElement | null)?.offsetHeight || ROW_PX;
  const turnToChosen = () => {
    if (list.current) list.current.scrollTop = (free + chosen) * rowHeight();
  };
  const layOut = useEffectEvent(turnToChosen);

  useLayoutEffect(() => {
    if (middle.current !== value) layOut();
    middle.current = value;
  }, [value]);

  // A sheet is laid out only after it was drawn, and may be hidden until then.
  useEffect(() => {
    if (!list.current || typeof ResizeObserver === 'undefined') return undefined;
    const observer = new ResizeObserver(() => layOut());
    observer.observe(list.current);
    return () => observer.disconnect();
  }, []);

  const turn = () => {
    const position = Math.round((list.current?.scrollTop ?? 0) / rowHeight()) - free;
    const index = Math.min(Math.max(position, 0), days.length - 1);
    if (index < NEAR_DAYS && free)
      setKnown({ days: [...daysFrom(days[0], -DAYS), ...days], free: free - DAYS });
    else if (index >= days.length - NEAR_DAYS)
      setKnown({ days: [...days, ...daysFrom(days[days.length - 1], 1)], free });
    if (index === chosen) return;
    middle.current = days[index];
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
        style={{ '--free-rows': free } as CSSProperties}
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
