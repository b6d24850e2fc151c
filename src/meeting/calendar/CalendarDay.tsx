import './CalendarDay.css';
import { dayName } from './calendarNames';

interface CalendarDayProps {
  /** "YYYY-MM-DD" */
  date: string;
  today: string;
  hasMeeting: boolean;
  /** Nobody knows yet whether it has one. */
  isUnknown: boolean;
  /** It has the circle of a choice. */
  isMarked: boolean;
  /** It belongs to the choice. */
  isChosen: boolean;
  className: string;
  tabIndex?: number;
  onChoose: (date: string) => void;
}

/** A day of any calendar, with a dot when it has meetings. */
export const CalendarDay = ({
  date,
  today,
  hasMeeting,
  isUnknown,
  isMarked,
  isChosen,
  className,
  tabIndex,
  onChoose,
}: CalendarDayProps) => (
  <button
    type="button"
    className={[
      'meeting-calendar-day',
      date === today && 'is-today',
      isMarked && 'is-marked',
      hasMeeting && 'has-meeting',
      className,
    ]
      .filter(Boolean)
      .join(' ')}
    tabIndex={tabIndex}
    aria-label={dayName(date, hasMeeting, isUnknown)}
    aria-current={date === today ? 'date' : undefined}
    aria-pressed={isChosen}
    onClick={() => onChoose(date)}
  >
    <span className="calendar-day__number">{Number(date.slice(8))}</span>
  </button>
);
