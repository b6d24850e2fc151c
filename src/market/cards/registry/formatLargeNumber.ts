import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';

/** Two decimals, in hundred millions or ten thousands where that is shorter; the same for all readers. */
export function formatLargeNumber(value: unknown): string {
  const number = value === null || value === undefined || value === '' ? Number.NaN : Number(value);
  if (!Number.isFinite(number)) return NO_VALUE;
  if (Math.abs(number) >= 1e8) return `${(number / 1e8).toFixed(2)}亿`;
  return Math.abs(number) >= 1e4 ? `${(number / 1e4).toFixed(2)}万` : number.toFixed(2);
}
