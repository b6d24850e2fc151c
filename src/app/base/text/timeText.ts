import { shownLanguage } from '~/i18n/shownLanguage';
import { translate } from '~/i18n/translate';
import { BEIJING_OFFSET_MINUTES, dateLib } from './dateLib';

interface TimeOptions {
  now?: number | Date;
  /** The words for a day so long ago, `clock` ("09:30") included; undefined where the date is to stand. */
  dayText?: (daysAgo: number, clock: string) => string | undefined;
  /** How a date of this year is written, and one of another year. */
  dates?: readonly [thisYear: string, otherYear: string];
  /** For what is no time. */
  fallback?: string;
}

const MINUTE_MS = 60_000;
const HOUR_MS = 60 * MINUTE_MS;
const DAY_MS = 24 * HOUR_MS;

const usualDayText = (daysAgo: number, clock: string) => {
  if (daysAgo === 0) return `${translate('ChatToday')} ${clock}`;
  return daysAgo === 1 ? `${translate('ChatYesterday')} ${clock}` : undefined;
};

const ZONELESS = /^\d{4}-\d\d-\d\d[ T]\d\d:\d\d(:\d\d(\.\d+)?)?$/;

/**
 * Services also write times as counts of milliseconds or seconds, in text or not. Where a text names no zone, its clock
 * is Beijing's; a date alone is the same day everywhere.
 */
export function dateOf(time: number | string | Date | null | undefined) {
  if (typeof time === 'string' && ZONELESS.test(time))
    return dateLib.utc(time).subtract(BEIJING_OFFSET_MINUTES, 'minute').local();
  const count = /^\d{10}(\d{3})?$/.test(String(time)) ? Number(time) : undefined;
  return dateLib(count ? count * (count < 1e10 ? 1000 : 1) : time || null);
}

/** When something was, the nearer the shorter: "今天 09:30", "昨天 23:50", "12-03 09:30", "2024-12-03 09:30". */
export function timeText(
  time: number | string | Date | null | undefined,
  {
    now = Date.now(),
    dayText = usualDayText,
    dates = ['MM-DD HH:mm', 'YYYY-MM-DD HH:mm'],
    fallback = '',
  }: TimeOptions = {},
): string {
  const date = dateOf(time);
  if (!date.isValid()) return fallback;
  const today = dateLib(now);
  // Rounded: a day on which clocks change is longer or shorter than others.
  const daysAgo = Math.round(today.startOf('day').diff(date.startOf('day'), 'day', true));
  const words = dayText(daysAgo, date.format('HH:mm'));
  return words ?? date.format(dates[date.year() === today.year() ? 0 : 1]);
}

/** How long ago it was: "刚刚", "3分钟前", "2小时前"; its date after a week. */
export function ageText(
  time: number | string | Date | null | undefined,
  { now = Date.now(), fallback = '' }: Pick<TimeOptions, 'now' | 'fallback'> = {},
): string {
  const date = dateOf(time);
  if (!date.isValid()) return fallback;
  const age = Number(now) - date.valueOf();
  if (age < MINUTE_MS) return translate('work.justNow');
  if (age < HOUR_MS) return translate('work.minutesAgo', { count: Math.floor(age / MINUTE_MS) });
  if (age < DAY_MS) return translate('work.hoursAgo', { count: Math.floor(age / HOUR_MS) });
  if (age < 7 * DAY_MS) return translate('work.daysAgo', { count: Math.floor(age / DAY_MS) });
  return date.toDate().toLocaleDateString(shownLanguage());
}
