import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';

const isMissing = (value: unknown) => value === null || value === undefined || value === '';

/** What the service writes in place of a missing number. */
const NO_NUMBER = 1e100;

/** Plain numbers only: grouped ones and per cents are texts. */
export function fundNumber(value: unknown): number | null {
  const number = isMissing(value) ? Number.NaN : Number(value);
  return Math.abs(number) < NO_NUMBER ? number : null;
}

/** The number in "+1,234.5%". */
export function parsePercentText(value: unknown): number | null {
  const text = isMissing(value) ? '' : String(value).replace(/[%+,]/g, '').trim();
  return text ? fundNumber(text) : null;
}

export function fundPercentText(value: unknown): string {
  const number = parsePercentText(value);
  return number === null ? NO_VALUE : `${number.toFixed(2)}%`;
}

export function signedFundPercentText(value: unknown): string {
  const sign = (parsePercentText(value) ?? 0) > 0 ? '+' : '';
  return sign + fundPercentText(value);
}

export function formatFundChange(value: unknown, unit: 'percent' | 'ratio' = 'percent'): string {
  const number = fundNumber(value);
  if (number === null) return NO_VALUE;
  return `${number > 0 ? '+' : ''}${number.toFixed(2)}${unit === 'percent' ? '%' : ''}`;
}

const classOf = (number: number) => (number > 0 ? 'is-up' : number < 0 ? 'is-down' : 'is-flat');

export function fundChangeClass(value: unknown): string {
  const number = fundNumber(value);
  return number === null ? '' : classOf(number);
}

/** By the sign; where there is no number, by the direction that the gateway tells. */
export function percentTrendClass(value: unknown, trend = ''): string {
  const number = parsePercentText(value);
  if (number !== null) return classOf(number);
  return trend === 'up' || trend === 'down' ? `is-${trend}` : 'is-flat';
}
