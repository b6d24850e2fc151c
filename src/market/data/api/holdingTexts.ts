import { textOf } from '~/app/base/records/read';
import { amountText } from '~/app/base/text/amountText';
import { shownLanguage } from '~/i18n/shownLanguage';

/** What the portfolio service writes where it has no value. */
const PLACEHOLDER_WORDS = ['', 'nan', 'inf', '-inf', 'undefined', 'null'];

export const isPlaceholder = (value: unknown): boolean =>
  PLACEHOLDER_WORDS.includes(
    String(value ?? '')
      .trim()
      .toLowerCase(),
  );

export type NumberLocale = 'zh' | 'en';

/** Chooses between 万/亿 and K/M/B. */
export const numberLocale = (): NumberLocale => (shownLanguage() === 'en-US' ? 'en' : 'zh');

/** Reads "1,234.5"; undefined for what is no number. */
export function readNumber(value: unknown, ignored = /,/g): number | undefined {
  const text = isPlaceholder(value) ? '' : textOf(value).replace(ignored, '');
  const number = Number(text);
  return text && Number.isFinite(number) ? number : undefined;
}

/** 12 gives "12", 1.5 gives "1.50". */
export function formatTwoDecimals(value: number): string {
  const text = value.toFixed(2);
  return Number.isInteger(Number(text)) ? String(Number(text) || 0) : text;
}

export function formatMoneyText(value: unknown, fallback = '--'): string {
  const options = { minimumFractionDigits: 2, maximumFractionDigits: 2 };
  return readNumber(value)?.toLocaleString('en-US', options) ?? fallback;
}

/** "123456" gives "12.35万"; a text that is formatted already stays as it is. */
export function formatAmountText(value: unknown, fallback = '--', locale: NumberLocale = 'zh'): string {
  if (isPlaceholder(value)) return fallback;
  const text = textOf(value);
  if (!/^[+-]?\d+(\.\d*)?$/.test(text)) return text || fallback;
  return amountText(text, { language: locale === 'en' ? 'en-US' : 'zh-CN' }).replace(/\.00(?=\D*$)/, '');
}

const withSign = (text: string) => (Number.parseFloat(text) > 0 && !/^[+-]/.test(text) ? `+${text}` : text);

/** For values that are percents already. */
export function formatPercentText(value: unknown, fallback = '--'): string {
  const number = readNumber(value, /[,%]/g);
  if (number !== undefined) return `${formatTwoDecimals(number)}%`;
  const text = textOf(value);
  return text.includes('%') ? text : fallback;
}

export const formatSignedPercentText = (value: unknown, fallback = '--'): string =>
  withSign(formatPercentText(value, fallback));

/** 0.5 gives "50%". */
export function formatRatioPercentText(ratio: unknown, fallback = '--'): string {
  const number = readNumber(ratio);
  return number === undefined ? fallback : `${formatTwoDecimals(number * 100)}%`;
}

export const formatSignedRatioText = (ratio: unknown): string => withSign(formatRatioPercentText(ratio));

/** Quantities in messages: whole, or with two decimals. */
export function formatPlainNumber(value: unknown): string {
  const number = Number(value);
  if (!Number.isFinite(number)) return '0';
  return Number.isInteger(number) ? String(number) : number.toFixed(2);
}

/** English amounts, always with two decimals. */
export const formatCompactAmount = (value: number): string =>
  amountText(value, { language: 'en-US', hasTrillions: true });

const UNIT_POWERS: Record<string, number> = { 万: 4, 亿: 8, K: 3, M: 6, B: 9 };

/** Reads back what `formatAmountText` writes; NaN for what is no number. */
export function parseHoldingNumber(text: unknown): number {
  const [, digits, unit = ''] = /^([+-]?[\d,]+(?:\.\d*)?)([万亿KMB]?)%?$/.exec(textOf(text)) ?? [];
  // Multiplied, 1.13万 would fall short of 11300.
  if (digits) return Number(`${digits.replace(/,/g, '')}e${UNIT_POWERS[unit] ?? 0}`);
  return readNumber(text, /[,%]/g) ?? Number.NaN;
}

/** Ascending, what has no number first. */
export function compareHoldingNumbers(a: unknown, b: unknown): number {
  const [first, second] = [parseHoldingNumber(a), parseHoldingNumber(b)];
  const [isFirst, isSecond] = [!Number.isNaN(first), !Number.isNaN(second)];
  return isFirst && isSecond ? first - second : Number(isFirst) - Number(isSecond);
}

/** A quote's text as a number to sort by; NaN without one. */
export function parseUnitAmount(value: string | null | undefined): number {
  const text = (value ?? '').replace(/[,%]/g, '').trim();
  if (!text || text === '--') return Number.NaN;
  const size = text.includes('亿') ? 1e8 : text.includes('万') ? 1e4 : 1;
  const digits = text.replace(/[^\d.-]/g, '');
  return digits ? Number(digits) * size : Number.NaN;
}
