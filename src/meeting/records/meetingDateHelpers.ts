import { translate } from '~/i18n/translate';
import { addDaysToDate, beijingToday } from './beijingTime';
import { isEnglishCode } from './rowValues';

/** "YYYY-MM-DD" as a day of the device's calendar, at midnight; nothing for a day that doesn't exist. */
export function parseMeetingDate(text: string): Date | undefined {
  const [, year, month, day] = /^(\d{4})-(\d\d)-(\d\d)$/.exec(text) ?? [];
  if (!year || addDaysToDate(text) !== text) return undefined;
  const date = new Date(2000, Number(month) - 1, Number(day));
  date.setFullYear(Number(year), Number(month) - 1, Number(day));
  return date;
}

export const isMeetingDate = (text: string): boolean => !!parseMeetingDate(text);

/** What a filter asks for when one of its ends is missing, or comes before the other. */
export function resolveMeetingDateRange(
  start: string | undefined,
  end: string | undefined,
): { startDate: string; endDate: string } {
  const startDate = start || end || addDaysToDate(beijingToday(), -1);
  const endDate = end || start || beijingToday();
  return { startDate, endDate: startDate > endDate ? startDate : endDate };
}

const WEEKDAYS = ['sun', 'mon', 'tue', 'wed', 'thu', 'fri', 'sat'] as const;

/** 1月5日 周一, or Mon, Jan 5. */
export function formatMeetingDayLabel(date: string, language: string): string {
  const day = parseMeetingDate(date);
  if (!day) return date;
  if (isEnglishCode(language))
    return day.toLocaleDateString('en-US', { weekday: 'short', month: 'short', day: 'numeric' });
  const weekday = translate(`meeting.calendar.weekday.${WEEKDAYS[day.getDay()]}`);
  return `${day.getMonth() + 1}月${day.getDate()}日 周${weekday}`;
}
