import { BEIJING_OFFSET_MINUTES, dateLib } from '~/app/base/text/dateLib';
import { dateOf } from '~/app/base/text/timeText';

const OFFSET_MS = BEIJING_OFFSET_MINUTES * 60_000;
const DAY_MS = 86_400_000;
const DATE_TIME = 'YYYY-MM-DD HH:mm:ss';

/** The service writes UTC, or counts. What can't be read stays as it is. */
export function toBeijingDateTime(value: unknown): string {
  const text = String(value ?? '').trim();
  if (!text) return '';
  const time = /^\d{10,}$/.test(text) ? dateOf(text) : dateLib.utc(text);
  return time.isValid() ? time.utcOffset(BEIJING_OFFSET_MINUTES).format(DATE_TIME) : text;
}

/** For what is sent; anything but a full date and time comes back unchanged. */
export function beijingToUtcText<T>(value: T): T | string {
  const text = typeof value === 'string' ? value.trim().replace('T', ' ') : '';
  if (!/^\d{4}-\d{2}-\d{2} \d{2}:\d{2}:\d{2}$/.test(text)) return value;
  const time = new Date(`${text.replace(' ', 'T')}Z`).getTime();
  return Number.isNaN(time) ? value : toUtcText(time - OFFSET_MS);
}

export const toUtcText = (milliseconds: number): string =>
  new Date(milliseconds).toISOString().slice(0, 19).replace('T', ' ');

/** The moment that a Beijing date and time names, in milliseconds; NaN for any other text. */
export function beijingInstant(text: string): number {
  const match = /^(\d{4}-\d{2}-\d{2})[ T](\d{2}:\d{2}(?::\d{2})?)/.exec(text);
  return match ? new Date(`${match[1]}T${match[2]}Z`).getTime() - OFFSET_MS : Number.NaN;
}

/** Today's date, or that of another moment, as it is in Beijing. */
export const beijingToday = (instant: number | Date = Date.now()): string =>
  new Date(Number(instant) + OFFSET_MS).toISOString().slice(0, 10);

/** Counts on the calendar, without zones; impossible days roll over. "" for what is no date. */
export function addDaysToDate(date: string, days = 0): string {
  const [, year, month, day] = /^(\d{4})-(\d{2})-(\d{2})$/.exec(date) ?? [];
  if (!year) return '';
  return new Date(Date.UTC(Number(year), Number(month) - 1, Number(day)) + days * DAY_MS)
    .toISOString()
    .slice(0, 10);
}

/** 2024-05-01 gives 5月1日. */
export function chineseDayText(date: string): string {
  const [, month, day] = /^[^-]*-(\d+)-(\d+)/.exec(date) ?? [];
  return month ? `${Number(month)}月${Number(day)}日` : date;
}

function clockOf(dateTime: string): string {
  const text = dateTime.replace('T', ' ');
  return (text.length >= 16 ? text.slice(11, 16) : text.slice(11)) || text;
}

export function clockRange(start: string, end: string): string {
  const [from, to] = [clockOf(start), clockOf(end)];
  return from && to ? `${from} - ${to}` : from;
}
