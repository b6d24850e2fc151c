import dayjs from 'dayjs';
import utc from 'dayjs/plugin/utc';

dayjs.extend(utc);

export type DocumentKind = 'news' | 'commodity-news' | 'event' | 'report' | 'announcement' | 'insight';

const hasYear = (digits: string) => {
  const year = Number(digits.slice(0, 4));
  return year >= 1900 && year <= 2200;
};

/** Seconds or milliseconds since 1970. */
function instantOf(digits: string): number | null {
  const milliseconds = Number(digits.slice(0, 13));
  if (digits.length >= 13 && milliseconds > 1e12) return milliseconds;
  return digits.length === 10 && Number(digits) > 1e9 ? Number(digits) * 1000 : null;
}

/** 20240506093100, an instant, 202405060931 or 20240506. */
function dateOfDigits(digits: string): dayjs.Dayjs | null {
  const [, year, month, day, hour = '0', minute = '0', second = '0'] =
    /^(\d{4})(\d\d)(\d\d)(\d\d)?(\d\d)?(\d\d)?/.exec(digits) ?? [];
  const local = () => dayjs(new Date(+year, +month - 1, +day, +hour, +minute, +second));
  if (digits.length >= 14 && hasYear(digits)) return local();
  const instant = instantOf(digits);
  if (instant !== null) return dayjs(instant);
  return digits.length === 12 || digits.length === 8 ? local() : null;
}

const clockOf = (text: string) => /^(\d{1,2}:\d{2})(:\d{2})?$/.exec(text)?.[1];

function monthAndDay(text: string): string | undefined {
  const [, month, day] = /^(\d{1,2})\/(\d{1,2})$/.exec(text) ?? [];
  return month && `${month.padStart(2, '0')}/${day.padStart(2, '0')}`;
}

/** The hour of today's news; of older ones the day. */
function newsTime(text: string, digits: string): string {
  const clock = clockOf(text);
  if (clock) return clock;
  if (digits.length === 6) return `${digits.slice(0, 2)}:${digits.slice(2, 4)}`;
  const instant = instantOf(digits);
  const isWritten = digits.length >= 12 && hasYear(digits);
  if (!isWritten && instant === null) return text;
  const time = isWritten ? digits : dayjs.utc(instant).format('YYYYMMDDHHmm');
  const [, month, day, hour, minute] = /^....(..)(..)(..)(..)/.exec(time) ?? [];
  return time.startsWith(dayjs().format('YYYYMMDD')) ? `${hour}:${minute}` : `${month}/${day}`;
}

function announcementDay(text: string, digits: string): string {
  if (digits.length >= 8 && hasYear(digits)) return `${digits.slice(4, 6)}/${digits.slice(6, 8)}`;
  const instant = instantOf(digits);
  return monthAndDay(text) ?? (instant === null ? text : dayjs.utc(instant).format('MM/DD'));
}

function dayOf(text: string, digits: string, kind: DocumentKind): string {
  const isWritten = /^\d{4}[-/]\d{2}[-/]\d{2}/.test(text);
  const clock = clockOf(text);
  if (!isWritten && clock) return clock;
  const date = isWritten ? dayjs(new Date(text.replace(/-/g, '/'))) : dateOfDigits(digits);
  if (!date?.isValid()) return monthAndDay(text) ?? text;
  if (kind === 'event') return date.format('YYYY-MM-DD');
  return date.format(date.isSame(dayjs(), 'day') ? 'HH:mm' : 'MM/DD');
}

/** When a document appeared, as its list shows it. Services write times in a dozen ways. */
export function formatDocumentTime(value: unknown, kind: DocumentKind = 'news'): string {
  const text = String(value ?? '').trim();
  if (!text) return '--';
  const digits = text.replace(/\D/g, '');
  if (kind === 'news') return newsTime(text, digits);
  if (kind === 'announcement') return announcementDay(text, digits);
  if (kind !== 'commodity-news') return dayOf(text, digits, kind);
  const date = dateOfDigits(digits);
  return date?.isValid() ? date.format('YYYY-MM-DD HH:mm') : text;
}
