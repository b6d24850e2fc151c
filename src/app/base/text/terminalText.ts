import { getAppLanguage } from '~/i18n/appLanguage';
import { translate } from '~/i18n/translate';
import { dateLib } from './dateLib';

// How the terminal's older mobile pages write numbers, dates and frequencies.

const NOTHING = '--';

/** 12345 gives "12K", 250000000 "3B" (of hundred millions), 2.5e12 "3T". Only small numbers keep their sign. */
export function getNumFormat<T>(number: T, digits = 0): T | string {
  if (!number) return number;
  const size = Math.abs(Number(number));
  if (size >= 1e12) return `${(size / 1e12).toFixed(digits)}T`;
  if (size >= 1e8) return `${(size / 1e8).toFixed(digits)}B`;
  if (size >= 1000) return `${(size / 1000).toFixed(digits)}K`;
  return Number(number).toFixed(digits);
}

/** "20240131" gives "2024-01-31", "202401" "2024-01". */
export function dateFormat(text: string): string {
  if (text.length === 8) return `${text.slice(0, 4)}-${text.slice(4, 6)}-${text.slice(6)}`;
  return text.length === 6 ? `${text.slice(0, 4)}-${text.slice(4)}` : text;
}

export const verity = <T>(value: T): T | string =>
  value === undefined || value === null || value === '' || value === '0' ? NOTHING : value;

/** How much of "20240131" a series of this frequency needs. */
export function dateFormatStr(frequency: string, text: string): string {
  if (/^[12]$/.test(frequency)) return dateFormat(text.slice(0, 8));
  if (/^[34]$/.test(frequency)) return dateFormat(text.slice(0, 6));
  return /^[56]$/.test(frequency) ? text.slice(0, 4) : '';
}

const FREQUENCY_KEYS: Record<string, string | undefined> = {
  1: '31701',
  2: '23802',
  3: '24765',
  4: '31700',
  5: '1597',
  6: '28932',
};

export function getFrequency(code: string | number): string {
  const key = FREQUENCY_KEYS[code];
  return key ? translate(key) : NOTHING;
}

const FREQUENCIES = ['日', '工作日', '周', '月', '季', '半年', '年', '年度'];

/** By codes of its own, in Chinese only. */
export const getFrequency2 = (code: string | number): string => FREQUENCIES[Number(code) - 1] ?? NOTHING;

/** "2024-01-31 09:30" becomes how long ago it was today, else its date. */
export function newsDateFormat(time: string): string {
  const [date, clock] = [time.slice(0, 10), time.slice(11)];
  const now = dateLib();
  if (!clock || date !== now.format('YYYY-MM-DD')) return date;
  const [hour, minute] = clock.split(':').map(Number);
  const hours = ((now.hour() - hour) * 60 + (now.minute() - minute)) / 60;
  const whole = Math.floor(hours);
  if (getAppLanguage() === 'en-US') {
    if (hours > 2) return `${whole} hours ago`;
    if (hours >= 1) return 'An hour ago';
    return hours > 0.5 ? 'Within an hour' : 'Within half an hour';
  }
  if (hours >= 1) return `${whole}小时前`;
  return hours > 0.5 ? '1小时内' : '半小时内';
}
