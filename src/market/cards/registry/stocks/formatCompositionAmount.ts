import { numberOf } from '~/app/base/records/read';
import { getAppLanguage } from '~/i18n/appLanguage';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';

const UNITS = {
  'zh-CN': [[1e8, '亿'] as const, [1e4, '万'] as const],
  'en-US': [[1e9, 'B'] as const, [1e6, 'M'] as const, [1e3, 'K'] as const],
};

/** An amount of money in the units that the reader's language counts by. */
export function formatCompositionAmount(value: unknown, locale = getAppLanguage()): string {
  const number = numberOf(value);
  if (number === undefined) return NO_VALUE;
  const language = locale === 'zh-CN' ? 'zh-CN' : 'en-US';
  const [size, unit] = UNITS[language].find(([least]) => Math.abs(number) >= least) ?? [1, ''];
  return (number / size).toLocaleString(language, { maximumFractionDigits: 2 }) + unit;
}
