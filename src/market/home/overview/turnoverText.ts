import { formatCompactAmount, numberLocale } from '~/market/data/api/holdingTexts';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';

const UNITS = { 万亿: 1e12, 亿: 1e8 } as const;

/** An amount of money in the unit in which Chinese readers compare it; English ones have it shortened. */
export function turnoverText(amount: number | null | undefined, unit: keyof typeof UNITS): string {
  if (typeof amount !== 'number' || !Number.isFinite(amount)) return NO_VALUE;
  return numberLocale() === 'en' ? formatCompactAmount(amount) : (amount / UNITS[unit]).toFixed(2) + unit;
}
