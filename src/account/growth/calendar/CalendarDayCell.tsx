import type { ReactNode } from 'react';
import { pressableWhen } from '~/ui/controls/pressableWhen';
import './CalendarDayCell.css';

interface CalendarDayCellProps {
  /** Missing for days without an answer. */
  heat?: 1 | 2 | 3;
  /** A card has restored the day. */
  isMadeUp?: boolean;
  isToday?: boolean;
  /** Of another month. */
  isMuted?: boolean;
  /** One of many small ones, which say nothing by themselves. */
  isCompact?: boolean;
  /** What is to be said of the day. */
  tip?: string;
  /** For a day that can be restored. */
  onRestore?: () => void;
  isDisabled?: boolean;
  children?: ReactNode;
}

/** A day on the map of active days. */
export function CalendarDayCell(props: CalendarDayCellProps) {
  const { heat, isMadeUp, isToday, isMuted, isCompact, tip, onRestore, isDisabled, children } = props;
  const classes = [
    'calendar-day',
    isMadeUp ? 'is-made-up' : heat && `is-heat-${heat}`,
    isToday && 'is-today',
    isMuted && 'is-muted',
    isCompact && 'is-compact',
  ];
  const className = classes.filter(Boolean).join(' ');
  if (onRestore) {
    return (
      <button type="button" className={className} aria-label={tip} {...pressableWhen(!isDisabled, onRestore)}>
        <span>{children}</span>
      </button>
    );
  }
  return (
    <span className={className} {...(tip && { role: 'img', 'aria-label': tip, title: tip })}>
      <span>{children}</span>
    </span>
  );
}
