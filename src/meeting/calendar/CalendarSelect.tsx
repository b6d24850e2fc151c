/*
 * Draws a button that opens a list of options and reports the value that was picked. The value
 * belongs to the parent; the component itself keeps just whether the list is open and which option
 * the keys have reached. Focus stays on the trigger, which names the active option through
 * aria-activedescendant, so keys, mouse and outside clicks all end in `open`, `choose` or a plain
 * close.
 */
import {
  type FocusEvent,
  type KeyboardEvent,
  useEffect,
  useId,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { Icon } from '~/ui/icons/Icon';
import './CalendarSelect.css';

interface CalendarSelectProps {
  label: string;
  value: string;
  options: readonly { value: string; label: string }[];
  onChange: (value: string) => void;
}

/** A short list that opens below its choice: a year, a month. */
export function CalendarSelect({ label, value, options, onChange }: CalendarSelectProps) {
  const id = useId();
  const control = useRef<HTMLDivElement>(null);
  const trigger = useRef<HTMLButtonElement>(null);
  const list = useRef<HTMLDivElement>(null);
  const [isOpen, setIsOpen] = useState(false);
  const [active, setActive] = useState(0);
  // A value that isn't among the options counts as the first one, because findIndex gives -1 for
  // it.
  const current = Math.max(
    0,
    options.findIndex((option) => option.value === value),
  );

  const open = (index: number) => {
    // Keeps the arrows from running off the list: with 12 options an index of 12 becomes 11, and
    // -1 becomes 0. There is no wrapping round.
    setActive(Math.max(0, Math.min(options.length - 1, index)));
    setIsOpen(true);
  };
  const choose = (index: number) => {
    setIsOpen(false);
    // Picking the current option again is reported too, so the parent has to bear a change to the
    // same value.
    onChange(options[index].value);
    trigger.current?.focus({ preventScroll: true });
  };

  // The choice stands in the middle, with its neighbours around it.
  useLayoutEffect(() => {
    // Runs before the list is painted, so it never shows at the top first. It looks for the option
    // of the value, not the active one, and therefore depends on opening alone.
    const box = list.current;
    const option = box?.querySelector<HTMLElement>('[aria-selected=true]');
    if (isOpen && box && option)
      box.scrollTop = option.offsetTop - (box.clientHeight - option.offsetHeight) / 2;
  }, [isOpen]);
  useEffect(() => {
    // The children stand in the order of the options, so `active` finds its element. With
    // 'nearest' the list moves only when that element isn't wholly in view.
    if (isOpen) list.current?.children[active]?.scrollIntoView({ block: 'nearest' });
  }, [isOpen, active]);
  useEffect(() => {
    if (!isOpen) return undefined;
    // Listens while the list is open, and in the capture phase, so that a click closes it even if
    // a handler further down stops the event.
    const look = ({ target }: Event) => {
      if (target instanceof Node && !control.current?.contains(target)) setIsOpen(false);
    };
    document.addEventListener('click', look, true);
    return () => document.removeEventListener('click', look, true);
  }, [isOpen]);

  const handleKey = (event: KeyboardEvent) => {
    // On a closed list an arrow opens it at the current choice without moving; on an open one it
    // moves by one. Home and End open a closed list too.
    const places: Partial<Record<string, number>> = {
      ArrowDown: isOpen ? active + 1 : current,
      ArrowUp: isOpen ? active - 1 : current,
      Home: 0,
      End: options.length - 1,
    };
    const place = places[event.key];
    if (place !== undefined) open(place);
    else if (isOpen && (event.key === 'Enter' || event.key === ' ')) choose(active);
    else {
      // These close the list but keep their usual effect, so Tab still moves on. Enter and Space
      // on a closed list also get here and are left to the button's own click.
      if (event.key === 'Escape' || event.key === 'Tab') setIsOpen(false);
      return;
    }
    // Reached only by keys that were used here. Otherwise the arrows would also scroll the page,
    // and Enter would click the trigger as well as choose.
    event.preventDefault();
  };
  return (
    <div
      ref={control}
      className="calendar-select"
      onKeyDown={handleKey}
      onBlur={({ relatedTarget, currentTarget }: FocusEvent) =>
        relatedTarget && !currentTarget.contains(relatedTarget) && setIsOpen(false)
      }
    >
      <button
        ref={trigger}
        type="button"
        className="calendar-select__trigger"
        role="combobox"
        aria-label={label}
        aria-haspopup="listbox"
        aria-expanded={isOpen}
        aria-controls={`${id}list`}
        aria-activedescendant={isOpen ? `${id}${active}` : undefined}
        onClick={() => (isOpen ? setIsOpen(false) : open(current))}
      >
        {options[current]?.label}
        <Icon name="down" size={14} />
      </button>
      {isOpen && (
        <div ref={list} id={`${id}list`} className="calendar-select__list" role="listbox" aria-label={label}>
          {options.map((option, index) => (
            <button
              key={option.value}
              id={`${id}${index}`}
              type="button"
              role="option"
              tabIndex={-1}
              aria-selected={index === current}
              className={`calendar-select__option${index === active ? ' is-active' : ''}`}
              // The trigger keeps the focus.
              onMouseDown={(event) => event.preventDefault()}
              onClick={() => choose(index)}
            >
              {option.label}
            </button>
          ))}
        </div>
      )}
    </div>
  );
}
