import { numberFormat } from '~/app/base/text/numberFormat';

/** The greatest numbers of several types, which services send for "no value". */
const INVALID_NUMBER_SENTINELS = [
  '2147483647',
  '1.7976931348623157e+308',
  '9223372036854776000',
  '3.40282346638529e+38',
];

const NOTHING = '--';

const textOrNothing = (value: unknown) => (typeof value === 'string' && value) || NOTHING;

/** 1234567.891 gives "1,234,567.89"; texts come back as they are, and what is no value as "--". */
export function numberRender(value: unknown, digits = 2): string {
  if (typeof value !== 'number') return textOrNothing(value);
  if (!Number.isFinite(value) || INVALID_NUMBER_SENTINELS.includes(String(Math.abs(value)))) return NOTHING;
  const text = String(numberFormat.toThousands(value, digits));
  return /^-[0.]+$/.test(text) ? text.slice(1) : text;
}

/** Services send numbers as texts, too. */
export function percentRender(value: unknown, digits = 2): string {
  const number = typeof value === 'string' && value.trim() ? Number(value) : value;
  if (number === Infinity) return NOTHING;
  return typeof number === 'number' && !Number.isNaN(number)
    ? `${numberRender(number, digits)}%`
    : textOrNothing(value);
}
