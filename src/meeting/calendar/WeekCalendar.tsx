/*
 * Shows the week of the selected day with tools to jump by year or month, to today or back to the
 * list. The date belongs to the parent: the selects, the today button and the strip all report a
 * new one through `onDateSelect`, and everything here is worked out again from what comes back.
 * The marks are loaded for three weeks at once and shared with the strip.
 */
import { useTranslation } from 'react-i18next';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { WeekdayRow } from '~/ui/calendar/WeekdayRow';
import { Icon } from '~/ui/icons/Icon';
import type { MeetingListQuery } from '../data/cache/meetingCacheKeys';
import { addDaysToDate } from '../records/beijingTime';
import { isMeetingDate, parseMeetingDate } from '../records/meetingDateHelpers';
import { CalendarSelect } from './CalendarSelect';
import { monthName, weekdayNames } from './calendarNames';
import { useBeijingToday } from './useBeijingToday';
import { useCalendarMarks } from './useCalendarMarks';
import './WeekCalendar.css';
import { WeekStrip } from './WeekStrip';

interface WeekCalendarProps {
  /** Whose days are marked. */
  query: MeetingListQuery;
  selectedDate: string;
  onDateSelect: (date: string) => void;
  /** Back to the list. */
  onList: () => void;
  /** The marks can be asked for by now. */
  ready?: boolean;
}

/**
 * Both reaches count in the list of years, which runs from the earlier beginning to the later end.
 */
const YEARS_AROUND_TODAY = 10;
const YEARS_AROUND_CHOICE = 5;

/**
 * Both ends are included: from 1 to 12 gives twelve numbers.
 */
const numbersFrom = (first: number, last: number) =>
  Array.from({ length: last - first + 1 }, (_, index) => first + index);

/** The same day of another month, or its last one. */
function dayInMonth(date: string, year: number, month: number): string {
  // `month` counts from 1 but Date.UTC from 0, so day 0 here is the last day of the wanted month.
  // For "2024-01-31" moved to February it is 29, and the result is "2024-02-29".
  const last = new Date(Date.UTC(year, month, 0)).getUTCDate();
  // The zeros keep the form "YYYY-MM-DD", on which slicing and comparing dates as text depend.
  const pad = (value: number, length = 2) => String(value).padStart(length, '0');
  return `${pad(year, 4)}-${pad(month)}-${pad(Math.min(Number(date.slice(8)), last))}`;
}

/** A week at a time, with a dot below the days that have meetings. */
export function WeekCalendar({ query, selectedDate, onDateSelect, onList, ready = true }: WeekCalendarProps) {
  const { t } = useTranslation();
  const language = useAppLanguage();
  const today = useBeijingToday();
  // Anything that isn't a date falls back to today, so the parsing below has a real day to work
  // with.
  const selected = isMeetingDate(selectedDate) ? selectedDate : today;
  // getDay counts from Sunday as 0; adding 6 modulo 7 gives the days since Monday. Wednesday
  // 2024-05-15 is 3, so it goes back 2 days to the 13th, and a Sunday goes back 6.
  const monday = addDaysToDate(selected, -((parseMeetingDate(selected)!.getDay() + 6) % 7));
  // Covers the 21 days that the strip draws, so the weeks beside the chosen one can have their
  // dots before they are swiped in. For Monday 2024-05-13 that is the 6th to the 26th.
  const marks = useCalendarMarks(query, [addDaysToDate(monday, -7), addDaysToDate(monday, 13)], ready);

  const [year, month] = selected.split('-').map(Number);
  const thisYear = Number(today.slice(0, 4));
  // The chosen year is always within the list, as the select would otherwise show its first
  // option. In 2024 a choice of 2040 gives 2014 to 2045. The limits 1 and 9999 keep years to four
  // digits.
  const years = numbersFrom(
    Math.max(1, Math.min(thisYear - YEARS_AROUND_TODAY, year - YEARS_AROUND_CHOICE)),
    Math.min(9999, Math.max(thisYear + YEARS_AROUND_TODAY, year + YEARS_AROUND_CHOICE)),
  );
  return (
    <section className="week-calendar" aria-label={t('meeting.calendar.label')}>
      <div className="week-calendar__tools">
        <CalendarSelect
          label={t('meeting.calendar.year')}
          value={String(year)}
          options={years.map((value) => ({
            value: String(value),
            label: language === 'en-US' ? String(value) : `${value}年`,
          }))}
          onChange={(value) => onDateSelect(dayInMonth(selected, Number(value), month))}
        />
        <CalendarSelect
          label={t('meeting.calendar.month')}
          value={String(month)}
          options={numbersFrom(1, 12).map((value) => ({
            value: String(value),
            label: monthName(value, language, 'short'),
          }))}
          onChange={(value) => onDateSelect(dayInMonth(selected, year, Number(value)))}
        />
        <span className="week-calendar__gap" />
        <button type="button" className="week-calendar__tool" onClick={() => onDateSelect(today)}>
          {t('meeting.calendar.today')}
        </button>
        <button type="button" className="week-calendar__tool" onClick={onList}>
          <Icon name="list" size={16} />
          {t('meeting.calendar.list')}
        </button>
      </div>
      <WeekdayRow names={weekdayNames()} />
      <WeekStrip
        monday={monday}
        selected={selected}
        today={today}
        marks={marks}
        onDateSelect={onDateSelect}
      />
      <div role="status">
        {marks.status === 'failed' && (
          <button type="button" className="week-calendar__failure" onClick={marks.retry}>
            {t('meeting.calendar.loadFailed')}
          </button>
        )}
      </div>
    </section>
  );
}
