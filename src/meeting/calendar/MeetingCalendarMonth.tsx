import { useAppLanguage } from '~/i18n/useAppLanguage';
import { MonthGrid } from '~/ui/calendar/MonthGrid';
import { dayName, monthName } from './calendarNames';
import './MeetingCalendarMonth.css';

/** One day chosen so far, or a range; "" for what isn't. */
export interface DaySelection {
  start: string;
  end: string;
}

interface MeetingCalendarMonthProps {
  /** "YYYY-MM" */
  month: string;
  selection: DaySelection;
  today: string;
  hasMeeting: (date: string) => boolean;
  isUnknown: (date: string) => boolean;
  onChoose: (date: string) => void;
}

export function MeetingCalendarMonth({
  month,
  selection: { start, end },
  today,
  hasMeeting,
  isUnknown,
  onChoose,
}: MeetingCalendarMonthProps) {
  const language = useAppLanguage();
  const [year, number] = month.split('-').map(Number);
  const name = monthName(number, language);
  return (
    <section className="meeting-month" aria-label={month} data-month={month}>
      <h3 className="meeting-month__name">{language === 'en-US' ? `${name} ${year}` : `${year}年${name}`}</h3>
      <MonthGrid month={month}>
        {(date, isOutside) => {
          if (isOutside) return null;
          const isEnd = date === start || date === end;
          const isBetween = !!end && start < date && date < end;
          const has = hasMeeting(date);
          const classes = [
            'meeting-month__day',
            date === today && 'is-today',
            isEnd && 'is-end',
            isBetween && 'is-between',
            !!end && start !== end && date === start && 'is-first',
            !!end && start !== end && date === end && 'is-last',
            has && 'has-meeting',
          ];
          return (
            <button
              type="button"
              className={classes.filter(Boolean).join(' ')}
              aria-label={dayName(date, has, isUnknown(date))}
              aria-current={date === today ? 'date' : undefined}
              aria-pressed={isEnd || isBetween}
              onClick={() => onChoose(date)}
            >
              <span className="meeting-month__number">{Number(date.slice(8))}</span>
            </button>
          );
        }}
      </MonthGrid>
    </section>
  );
}
