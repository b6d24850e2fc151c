import { useEffect, useRef } from 'react';
import './PickerColumn.css';

interface PickerColumnProps {
  label: string;
  items: readonly string[];
  value: string;
  onSelect: (item: string) => void;
}

const ATTEMPTS = 8;
const PAUSE_MS = 40;

/** One of the columns that make up a time or a date, with the chosen item in its middle. */
export function PickerColumn({ label, items, value, onSelect }: PickerColumnProps) {
  const list = useRef<HTMLDivElement>(null);
  useEffect(() => {
    let attempts = 0;
    let timer: ReturnType<typeof setTimeout>;
    const centre = () => {
      const item = list.current?.querySelector<HTMLElement>('[aria-pressed=true]');
      if (list.current?.clientHeight && item) {
        list.current.scrollTop = item.offsetTop + (item.offsetHeight - list.current.clientHeight) / 2;
        return;
      }
      // The sheet is laid out only a moment after it has been drawn.
      attempts += 1;
      if (attempts < ATTEMPTS) timer = setTimeout(centre, PAUSE_MS);
    };
    centre();
    return () => clearTimeout(timer);
  }, [value, items.length]);

  return (
    <div className="orvex-picker-column" role="group" aria-label={label}>
      <p className="orvex-picker-column__label" aria-hidden>
        {label}
      </p>
      <div ref={list} className="orvex-picker-column__items">
        {items.map((item) => (
          <button
            key={item}
            type="button"
            className="orvex-picker-column__item"
            aria-pressed={item === value}
            onClick={() => onSelect(item)}
          >
            {item}
          </button>
        ))}
      </div>
    </div>
  );
}
