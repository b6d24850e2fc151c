/*
 * Shortens amounts for the margin card, with K to T in English and 万 and 亿 otherwise.
 * formatMarginAmount picks a unit for each value on its own, marginAxisUnit one for a whole axis.
 * Both take the first unit whose bound is reached, so the tables must run from the largest down.
 */
import type { AppLanguage } from '~/i18n/normalizeLanguage';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';

const ENGLISH = [
  [1e12, 'T'],
  [1e9, 'B'],
  [1e6, 'M'],
  [1e3, 'K'],
] as const;
const CHINESE = [
  [1e8, '亿'],
  [1e4, '万'],
] as const;

export function formatMarginAmount(value: unknown, unit = '', language: AppLanguage = 'zh-CN'): string {
  if (typeof value !== 'number' || !Number.isFinite(value)) return NO_VALUE;
  const units = language === 'en-US' ? ENGLISH : CHINESE;
  // In Chinese -123456789 reaches 1e8 and becomes -1.23亿. Below the smallest unit the divisor
  // stays undefined and the plain number is written.
  const [divisor, word] = units.find(([least]) => Math.abs(value) >= least) ?? [];
  if (divisor) return `${(value / divisor).toFixed(2)}${word}${unit}`;
  return value.toLocaleString(language, { maximumFractionDigits: 2 }) + unit;
}

/** What all values of an axis are divided by, so that its labels stay short. */
export function marginAxisUnit(
  values: readonly (number | undefined)[],
  language: AppLanguage,
  suffix = '',
): { divisor: number; unit: string } {
  // The leading 0 keeps an empty list from giving -Infinity.
  const most = Math.max(0, ...values.map((value) => Math.abs(value ?? 0)));
  // Half a hundred million reads better than five thousand ten thousands.
  const units =
    language === 'en-US'
      ? ENGLISH.map(([divisor, word]) => [divisor, divisor, word] as const)
      : ([
          [1e7, 1e8, '亿'],
          [1e4, 1e4, '万'],
        ] as const);
  // The first number is the bound and the second the divisor: 50,000,000 reaches 1e7 and is
  // written as 0.5 亿.
  const [, divisor, word] = units.find(([least]) => most >= least) ?? [0, 1, ''];
  return { divisor, unit: word + suffix };
}
