import type { Trend } from '~/market/data/quotes/quoteCells';

/** Below it nobody would call it a change. */
const NO_CHANGE = 0.000001;

/** A change in per cent as services send it; null for what is no plain number. */
export function parseChangeNumber(value: unknown): number | null {
  const number = typeof value === 'string' && value.trim() ? Number(value) : value;
  return typeof number === 'number' && Number.isFinite(number) ? number : null;
}

/** 0 gives "+0.00%". */
export const formatSignedPercent = (value: number): string => `${value >= 0 ? '+' : ''}${value.toFixed(2)}%`;

/** "1.234" gives "+1.23%"; what is no plain number stays as it is. */
export function changeLabel(change: string | number): string {
  const number = parseChangeNumber(change);
  return number === null ? String(change) : formatSignedPercent(number);
}

export function changeTrendOf(value: unknown): Trend {
  const change = parseChangeNumber(value) ?? 0;
  if (Math.abs(change) < NO_CHANGE) return 'flat';
  return change > 0 ? 'up' : 'down';
}
