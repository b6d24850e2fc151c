import { numberFormat } from '~/app/base/text/numberFormat';

/** The greatest numbers of several types, which services send for "no value". */
const INVALID_NUMBER_SENTINELS = [
  '2147483647',
  '1.7976931348623157e+308',
  '9223372036854776000',
  '3.40282346638529e+38',
];

export const NOTHING = '--';

const textOrNothing = (value: unknown) => (typeof value === 'string' && value) || NOTHING;

/** 1234567.891 gives "1,234,567.89"; texts come back as they are, and what is no value as "--". */
export function numberRender(value: unknown, digits = 2, thousands = true): string {
  if (typeof value !== 'number') return textOrNothing(value);
  if (!Number.isFinite(value) || INVALID_NUMBER_SENTINELS.includes(String(Math.abs(value)))) return NOTHING;
  const text = thousands ? String(numberFormat.toThousands(value, digits)) : value.toFixed(digits);
  return /^-[0.]+$/.test(text) ? text.slice(1) : text;
}

/** Services send numbers as texts, too. Anything else comes back as it came. */
export const toNumber = (value: unknown): unknown =>
  typeof value === 'string' && value.trim() ? Number(value) : value;

export function percentRender(value: unknown, digits = 2, thousands = true): string {
  const number = toNumber(value);
  if (number === Infinity) return NOTHING;
  return typeof number === 'number' && !Number.isNaN(number)
    ? `${numberRender(number, digits, thousands)}%`
    : textOrNothing(value);
}
