import { amountText } from '~/app/base/text/amountText';
import { numberFormat } from '~/app/base/text/numberFormat';

type QuoteNumberKind = 'price' | 'percent' | 'signedPercent' | 'count' | 'amount' | 'number';

export const NO_VALUE = '--';

/** 1,234.5: grouped, at most two decimals and no zeros at their end. */
const grouped = (number: number) => String(numberFormat.toThousands(number)).replace(/\.?0+$/, '');

/** Less than nothing by a hair is nothing. */
const plain = (text: string) => (Number(text) === 0 ? text.replace('-', '') : text);

/** A quote's number as market screens show it; `digits` are the decimals of a price. */
export function formatQuoteNumber(
  value: unknown,
  kind: QuoteNumberKind,
  digits = 2,
  { compactIntegerAmount = false } = {},
): string {
  const number = value === null || value === undefined || value === '' ? NaN : Number(value);
  if (!Number.isFinite(number)) return NO_VALUE;
  switch (kind) {
    case 'price':
      return number.toFixed(digits);
    case 'percent':
      return `${plain(number.toFixed(2))}%`;
    case 'signedPercent':
      return `${Number(number.toFixed(2)) > 0 ? '+' : ''}${plain(number.toFixed(2))}%`;
    case 'count':
      return String(numberFormat.toThousands(Math.round(number), 0));
    case 'amount':
      return amountText(number, {
        language: 'zh-CN',
        smallDigits: compactIntegerAmount && Number.isInteger(number) ? 0 : 2,
      });
    case 'number':
      return grouped(number);
  }
}

/** In lots of 100 shares; volumes of other markets come in lots already. */
export function formatVolumeLots(volume: unknown, isInShares = true): string {
  if (typeof volume !== 'number' || !Number.isFinite(volume)) return NO_VALUE;
  const lots = isInShares ? volume / 100 : volume;
  if (Math.abs(lots) >= 10_000) return amountText(lots, { language: 'zh-CN', suffix: '手' });
  return isInShares ? lots.toFixed(0) : grouped(lots);
}

/** The decimals of a price, from its smallest step: "0.01" gives 2, also where it was a number and is off by a hair. */
export function pricePrecision(step: string, fallback: number | null): number | null {
  const number = Number(step);
  if (!(number > 0)) return fallback;
  return (
    number
      .toFixed(8)
      .replace(/\.?0+$/, '')
      .split('.')[1]?.length ?? 0
  );
}
