/*
 * Draws one month of the range calendar: a heading in the order of the language, then a button for
 * each day of the month. It holds no selection of its own; the parent passes one down and hears of
 * taps through `onChoose`. For each day the selection is turned into a circle, a band or neither.
 */
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { MonthGrid } from '~/ui/calendar/MonthGrid';
import { CalendarDay } from './CalendarDay';
import { monthName } from './calendarNames';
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
          // Cells of the neighbouring months stay empty, so a day appears only in its own month.
          if (isOutside) return null;
          const isEnd = date === start || date === end;
          // Text comparison follows the calendar, as the dates are "YYYY-MM-DD".
          const isBetween = !!end && start < date && date < end;
          // A range of one day has no band, only its circle. From the 3rd to the 6th, the 3rd is
          // first, the 4th and 5th are between and the 6th is last.
          const isRange = !!end && start !== end;
          const band = [
            isBetween && 'is-between',
            isRange && date === start && 'is-first',
            isRange && date === end && 'is-last',
          ];
          return (
            <CalendarDay
              date={date}
              today={today}
              hasMeeting={hasMeeting(date)}
              isUnknown={isUnknown(date)}
              isMarked={isEnd}
              isChosen={isEnd || isBetween}
              className={band.filter(Boolean).join(' ')}
              onChoose={onChoose}
            />
          );
        }}
      </MonthGrid>
    </section>
  );
}
