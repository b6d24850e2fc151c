import dayjs from 'dayjs';
import { textOf } from '~/app/base/records/read';
import { amountText } from '~/app/base/text/amountText';

export const toYmd = (date: Date): string => dayjs(date).format('YYYYMMDD');

/** For services whose days change with those of London. */
export const toUtcYmd = (date: Date | number): string =>
  new Date(date).toISOString().slice(0, 10).replace(/-/g, '');

/** 31 March less one month is the last day of February. */
export const shiftMonthsClamped = (date: Date, months: number): Date =>
  dayjs(date).add(months, 'month').toDate();

/** What the reports write in place of a missing number. */
const NO_NUMBER = 1e100;

export function parseReportNumber(value: unknown): number | undefined {
  const text = textOf(value);
  if (!text || text === '--') return undefined;
  const number = Number(text.replace(/,/g, '').replace('%', ''));
  return Math.abs(number) < NO_NUMBER ? number : undefined;
}

const DAY_MS = 24 * 60 * 60 * 1000;
/** Larger numbers count seconds since 1900, smaller ones days as spreadsheets do. */
const LAST_SERIAL = 10_000_000;

/** Reports write a date in many ways, some with a time behind it; "YYYY-MM-DD" of each. */
export function normalizeReportDate(value: unknown): string {
  const text = textOf(value);
  const [, year, month, day] =
    /^(\d{4})(\d{2})(\d{2})$/.exec(text) ?? /^(\d{4})[-/.](\d{1,2})[-/.](\d{1,2})(?!\d)/.exec(text) ?? [];
  if (year) return `${year}-${month.padStart(2, '0')}-${day.padStart(2, '0')}`;
  const number = Number(text);
  if (!text || Number.isNaN(number)) return text;
  const time =
    number > LAST_SERIAL ? Date.UTC(1900, 0, 1) + number * 1000 : Date.UTC(1899, 11, 30) + number * DAY_MS;
  const date = new Date(time);
  return Number.isNaN(date.getTime()) ? text : date.toISOString().slice(0, 10);
}

export function formatChineseMagnitude(value: unknown): string {
  const number = parseReportNumber(value);
  if (number === undefined) return '';
  return Math.abs(number) >= 10_000 ? amountText(number, { language: 'zh-CN' }) : String(number);
}
