import { textOf } from '~/app/base/records/read';
import { numberFormat } from '~/app/base/text/numberFormat';
import { normalizeReportDate } from '~/market/data/api/reportValues';
import { formatQuoteNumber, NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';

/** The number in a text with its unit, which says nothing about its size here; null without one. */
export function bankNumber(value: unknown): number | null {
  const text = textOf(value).replace(/[%千万元亿,]/g, '');
  const number = Number(text);
  return text.trim() && Number.isFinite(number) ? number : null;
}

/** What these reports write in place of a date. */
const NO_DATE = '65535';

export const bankReportDate = (value: unknown): string =>
  textOf(value) === NO_DATE ? '' : normalizeReportDate(value);

const instantOf = (digits: string): number | null => {
  const milliseconds = Number(digits.slice(0, 13));
  if (digits.length >= 13 && milliseconds > 1e12) return milliseconds;
  return digits.length === 10 && Number(digits) > 1e9 ? Number(digits) * 1000 : null;
};

function dateOf(text: string): string {
  const [written] = /\d{4}\D\d{2}\D\d{2}/.exec(text) ?? [];
  if (written) return written.replace(/\D/g, '-');
  const digits = text.replace(/\D/g, '');
  const instant = instantOf(digits);
  if (instant !== null) return new Date(instant).toISOString().slice(0, 10);
  return digits.replace(/^(\d{4})(\d{2})(\d{2}).*/, '$1-$2-$3');
}

/** When a document appeared: "YYYY-MM-DD", or "MM-DD" where that is enough. */
export function formatDisplayDate(value: unknown, compact = false): string {
  const date = dateOf(textOf(value));
  if (!date.includes('-')) return NO_VALUE;
  return compact ? date.slice(5) : date;
}

export const textOrNone = (value: unknown): string => textOf(value) || NO_VALUE;

/** 1.23亿, 1.23万 or 1,234.5. */
export const bankAmountText = (value: unknown): string =>
  formatQuoteNumber(value, Math.abs(Number(value)) >= 1e4 ? 'amount' : 'number');

export const percentText = (value: unknown): string => formatQuoteNumber(value, 'percent');

/** Of fees: nothing stands for none. */
export const feeText = (value: unknown): string => (Number(value) ? percentText(value) : NO_VALUE);

export const yuanText = (value: unknown): string =>
  formatQuoteNumber(value, 'price') === NO_VALUE ? NO_VALUE : `${numberFormat.toThousands(Number(value))}元`;

export const hundredMillionText = (value: unknown): string =>
  Number(value) ? `${formatQuoteNumber(value, 'number')}亿` : NO_VALUE;
