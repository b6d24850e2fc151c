import type { AppLanguage } from '~/i18n/normalizeLanguage';
import { shownLanguage } from '~/i18n/shownLanguage';

interface AmountOptions {
  /** Whose units are taken; the reader's by default. */
  language?: AppLanguage;
  /** Behind the point. */
  digits?: number;
  /** The same for a number that is too small for a unit. */
  smallDigits?: number;
  /** Leaves out zeros at the end: "1.5亿". */
  isTrimmed?: boolean;
  /** "1,234.50". */
  isGrouped?: boolean;
  /** Counts up to 万亿 and T. */
  hasTrillions?: boolean;
  /** What is counted; stands behind the unit. */
  suffix?: string;
  /** For what is no number. */
  fallback?: string;
}

const UNITS: Record<AppLanguage, readonly (readonly [size: number, unit: string])[]> = {
  'zh-CN': [
    [1e12, '万亿'],
    [1e8, '亿'],
    [1e4, '万'],
  ],
  'en-US': [
    [1e12, 'T'],
    [1e9, 'B'],
    [1e6, 'M'],
    [1e3, 'K'],
  ],
};

/** A large number in the unit that makes it short: 123,456,789 gives "1.23亿" or "123.46M". */
export function amountText(
  value: unknown,
  {
    language = shownLanguage(),
    digits = 2,
    smallDigits = digits,
    isTrimmed = false,
    isGrouped = false,
    hasTrillions = false,
    suffix = '',
    fallback = '--',
  }: AmountOptions = {},
): string {
  const number = value === null || value === undefined || value === '' ? NaN : Number(value);
  if (!Number.isFinite(number)) return fallback;
  const units = hasTrillions ? UNITS[language] : UNITS[language].slice(1);
  const [size, unit] = units.find(([least]) => Math.abs(number) >= least) ?? [1, ''];
  let text = (number / size).toFixed(unit ? digits : smallDigits);
  // Less than nothing by a hair is nothing.
  if (Number(text) === 0) text = text.replace('-', '');
  if (isTrimmed && text.includes('.')) text = text.replace(/\.?0+$/, '');
  if (isGrouped) text = text.replace(/^-?\d+/, (whole) => whole.replace(/\B(?=(\d{3})+$)/g, ','));
  return text + unit + suffix;
}
