import { trendOfRate } from '~/market/data/lists/listRows';
import type { Trend } from '~/market/data/quotes/quoteCells';

const numberIn = (text: string): number => (text.trim() ? Number(text) : NaN);

/** A fund that stood still has not lost: 0 counts as a gain. What isn't a number as a whole has no colour. */
export function fundReturnTrend(text: string): Trend {
  const number = numberIn(text);
  if (Number.isNaN(number)) return 'flat';
  return number < 0 ? 'down' : 'up';
}

/** The periods whose returns are coloured in the second place. */
export const RETURN_PERIODS = '成立以来 成立至今 近一月 近三月 近一年 近三年 近五年'.split(' ');

/** "12.3456%" stays as exact as it came. */
export function fundIndexBenefit(text: string): { text: string; trend: Trend } {
  const number = numberIn(text.replace(/[%\s]/g, ''));
  return Number.isNaN(number)
    ? { text: '--', trend: 'flat' }
    : { text: `${number}%`, trend: trendOfRate(number) };
}
