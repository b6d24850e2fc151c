import { type KeyboardEvent, type ReactNode, useLayoutEffect, useRef } from 'react';
import './Tabs.css';

interface TabsProps<Id extends string> {
  /** What the strip chooses, for screen readers. */
  label: string;
  /** `mark` stands behind the label and belongs to the tab's name. */
  tabs: readonly { id: Id; label: string; mark?: ReactNode }[];
  chosen: Id;
  onChoose: (id: Id) => void;
  /** Among texts: the first label begins where they do. */
  isFlush?: boolean;
  className?: string;
  /** Of each tab; the chosen one is also `is-active`. */
  tabClassName?: string;
}

/** How far each key goes; Home and End go to the ends. */
const STEPS: Partial<Record<string, number>> = {
  ArrowLeft: -1,
  ArrowRight: 1,
  Home: -Infinity,
  End: Infinity,
};

/** What a tab gives of its room on each side, so that the strip needn't scroll for a few pixels. */
const MOST_GIVEN_PX = 4;

function narrow(strip: HTMLElement): void {
  strip.style.removeProperty('--orvex-tab-given');
  const given = (strip.scrollWidth - strip.clientWidth) / (2 * strip.childElementCount);
  if (given > 0 && given <= MOST_GIVEN_PX) strip.style.setProperty('--orvex-tab-given', `${given}px`);
}

/** A strip of views, of which one shows below it. It scrolls where it is too long, and its choice into view. */
export function Tabs<Id extends string>({
  label,
  tabs,
  chosen,
  onChoose,
  isFlush = false,
  className = '',
  tabClassName = '',
}: TabsProps<Id>) {
  const strip = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    const box = strip.current;
    if (box) narrow(box);
    const tab = box?.querySelector<HTMLElement>('[aria-selected=true]');
    // Not scrollIntoView, which also scrolls everything around the strip.
    if (box && tab) box.scrollLeft = tab.offsetLeft - (box.clientWidth - tab.offsetWidth) / 2;
  }, [chosen, tabs.length]);

  const moveBy = (event: KeyboardEvent) => {
    const step = STEPS[event.key];
    if (!step) return;
    event.preventDefault();
    const at = tabs.findIndex(({ id }) => id === chosen);
    const last = tabs.length - 1;
    // From either end the arrows go on at the other.
    const next = Number.isFinite(step) ? (at + step + tabs.length) % tabs.length : step < 0 ? 0 : last;
    onChoose(tabs[next].id);
    strip.current?.querySelectorAll<HTMLElement>('[role=tab]')[next]?.focus({ preventScroll: true });
  };

  const hasChoice = tabs.some(({ id }) => id === chosen);
  return (
    <div
      ref={strip}
      className={['orvex-tabs', isFlush && 'is-flush', className].filter(Boolean).join(' ')}
      role="tablist"
      aria-label={label}
      onKeyDown={moveBy}
    >
      {tabs.map((tab, index) => {
        const isChosen = tab.id === chosen;
        return (
          <button
            key={tab.id}
            type="button"
            role="tab"
            aria-selected={isChosen}
            // Without a choice the keyboard enters at the first one.
            tabIndex={isChosen || (!hasChoice && !index) ? 0 : -1}
            className={['orvex-tabs__tab', isChosen && 'is-active', tabClassName].filter(Boolean).join(' ')}
            onClick={() => onChoose(tab.id)}
          >
            {tab.label}
            {tab.mark}
          </button>
        );
      })}
    </div>
  );
}
