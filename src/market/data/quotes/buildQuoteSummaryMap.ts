import type { QuoteRow } from '~/assets/webdataclient/HalvoWebDataClient';
import { rowCode, rowTrend } from './mergeLiveQuotes';
import { cellPrecision, cellText, readColumn, type Trend } from './quoteCells';
import { pricePrecision } from './quoteNumberFormat';

export interface QuoteSummary {
  name: string;
  changeText: string;
  currentPrice: string;
  pricePrecision: number | null;
  turnover: string;
  premiumDiscountRate: string;
  trend: Trend;
}

function summaryOf(row: QuoteRow): QuoteSummary {
  const text = (column: string) => cellText(readColumn(row, column));
  const price = text('MATCH');
  const precision = pricePrecision(text('MPM'), cellPrecision(readColumn(row, 'MATCH')));
  const isNumber = price !== '' && Number.isFinite(Number(price));
  return {
    name: text('NAME'),
    changeText: text('CHANGERANGE'),
    currentPrice: isNumber && precision !== null ? Number(price).toFixed(precision) : price,
    pricePrecision: precision,
    turnover: text('TURNOVER'),
    premiumDiscountRate: text('PREMIUMDISCOUNTRATE'),
    trend: rowTrend(row),
  };
}

/** By code. */
export function buildQuoteSummaryMap(rows: readonly QuoteRow[]): Map<string, QuoteSummary> {
  const summaries = new Map(rows.map((row) => [rowCode(row), summaryOf(row)]));
  summaries.delete('');
  return summaries;
}
