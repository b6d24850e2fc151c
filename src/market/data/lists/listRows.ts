import type { QuoteRow } from '~/assets/webdataclient/HalvoWebDataClient';
import { cellNumber, cellValueText, readColumn, type Trend } from '../quotes/quoteCells';
import { formatQuoteNumber, NO_VALUE } from '../quotes/quoteNumberFormat';

export interface IndexQuoteRow {
  zoltCode: string;
  name: string;
  price: number | null;
  priceText: string;
  /** Against the previous close. */
  change: number | null;
  changeText: string;
  changeRate: number | null;
  changeRateText: string;
  trend: Trend;
  turnover: number | null;
  premiumDiscountRate: number | null;
  fundNetAsset: number | null;
  predictedTurnover: number | null;
  predictedTurnoverDelta: number | null;
}

export interface SectorRankRow {
  /** Of the sector at this place of the ranking. */
  id: string;
  zoltCode: string;
  name: string;
  turnover: number | null;
  changeRate: number;
  changeText: string;
  trend: Trend;
  /** Never 0, so that it can be drawn as a size. */
  strength: number;
}

const WEAKEST = 0.01;

/** "+1.25%". */
export const signedPercentText = (rate: unknown): string =>
  typeof rate === 'number' ? formatQuoteNumber(rate, 'signedPercent') : NO_VALUE;

export function trendOfRate(rate: unknown): Trend {
  if (typeof rate !== 'number' || !Number.isFinite(rate) || rate === 0) return 'flat';
  return rate > 0 ? 'up' : 'down';
}

/** Of a change in per cent: one that is written as 0.00% is none. */
export const trendOfPercent = (rate: unknown): Trend =>
  trendOfRate(typeof rate === 'number' ? Number(rate.toFixed(2)) : rate);

const reader = (row: QuoteRow) => ({
  text: (name: string) => cellValueText(readColumn(row, name)),
  number: (name: string) => cellNumber(readColumn(row, name)),
});

/** Null for a row without a code. */
export function buildIndexQuoteRow(row: QuoteRow): IndexQuoteRow | null {
  const { text, number } = reader(row);
  const zoltCode = text('ZOLTCODE').toUpperCase();
  if (!zoltCode) return null;
  const [price, previous, changeRate] = [number('MATCH'), number('PRECLOSE'), number('CHANGERANGE')];
  const change = price !== null && previous !== null ? price - previous : null;
  return {
    zoltCode,
    name: text('NAME') || zoltCode,
    price,
    priceText: formatQuoteNumber(price, 'price'),
    change,
    changeText: (change !== null && change > 0 ? '+' : '') + formatQuoteNumber(change, 'price'),
    changeRate,
    changeRateText: signedPercentText(changeRate),
    trend: trendOfPercent(changeRate),
    turnover: number('TURNOVER'),
    premiumDiscountRate: number('PREMIUMDISCOUNTRATE') ?? number('FUNDOVERALLPREMIUMRATE'),
    fundNetAsset: number('FUNDNETASSET'),
    predictedTurnover: number('VIRTUALTURNOVER'),
    predictedTurnoverDelta: number('VIRTUALTURNOVER_CHANGE'),
  };
}

export function buildSectorRankRow(row: QuoteRow, index: number): SectorRankRow {
  const { text, number } = reader(row);
  const zoltCode = text('ZOLTCODE').toUpperCase();
  const changeRate = number('CHANGERANGE');
  return {
    id: `${zoltCode || 'sector'}-${index}`,
    zoltCode,
    name: text('NAME') || zoltCode || NO_VALUE,
    turnover: number('TURNOVER'),
    changeRate: changeRate ?? 0,
    changeText: signedPercentText(changeRate),
    trend: trendOfPercent(changeRate),
    strength: Math.max(Math.abs(changeRate ?? 0), WEAKEST),
  };
}
