import type { ReactNode } from 'react';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { addDaysToDate } from '../records/beijingTime';
import { formatMeetingDayLabel } from '../records/meetingDateHelpers';
import './MeetingDayView.css';
import { useHorizontalSwipe } from './useHorizontalSwipe';

interface MeetingDayViewProps {
  /** "YYYY-MM-DD" */
  day: string;
  onDayChange: (day: string) => void;
  /** Its meetings. */
  children: ReactNode;
}

/** One day below the week calendar. A swipe leads to the next one or the one before. */
export function MeetingDayView({ day, onDayChange, children }: MeetingDayViewProps) {
  const language = useAppLanguage();
  const swipe = useHorizontalSwipe((direction) => onDayChange(addDaysToDate(day, direction)));
  return (
    <div className="meeting-day-view" {...swipe.handlers}>
      <div ref={swipe.content} style={swipe.style}>
        <h2 className="meeting-day-view__title">{formatMeetingDayLabel(day, language)}</h2>
        {children}
      </div>
    </div>
  );
}
