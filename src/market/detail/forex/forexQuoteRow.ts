import { useMemo } from 'react';
import type { QuoteRow } from '~/assets/webdataclient/HalvoWebDataClient';
import {
  cellNumber,
  cellPrecision,
  cellText,
  cellTrend,
  normalizeCode,
  normalizeCodes,
  readColumn,
  type Trend,
} from '~/market/data/quotes/quoteCells';
import { useLiveQuotes } from '~/market/data/quotes/useLiveQuotes';
import { forexDisplayChange, forexDisplayRate, isInverted } from './forexUtils';

/** A currency pair as one thinks of it; changes are ratios. */
export interface ForexQuote {
  zoltCode: string;
  name: string;
  latest: number | null;
  /** Decimals. */
  precision: number;
  previousClose: number | null;
  high52Weeks: number | null;
  low52Weeks: number | null;
  changePercent: number | null;
  changeSixMonths: number | null;
  changeOneYear: number | null;
  trend: Trend;
  hasLiveQuote: boolean;
}

const emptyQuote = (zoltCode: string): ForexQuote => ({
  zoltCode,
  name: '',
  latest: null,
  precision: 2,
  previousClose: null,
  high52Weeks: null,
  low52Weeks: null,
  changePercent: null,
  changeSixMonths: null,
  changeOneYear: null,
  trend: 'flat',
  hasLiveQuote: false,
});

export function parseForexQuote(rows: readonly QuoteRow[], code: string): ForexQuote {
  const zoltCode = normalizeCode(code);
  const row = rows.find((one) => normalizeCode(cellText(readColumn(one, 'ZOLTCODE'))) === zoltCode);
  if (!row) return emptyQuote(zoltCode);
  const text = (column: string) => cellText(readColumn(row, column));
  const rate = (column: string) => forexDisplayRate(zoltCode, text(column));
  const change = (column: string) => {
    const percent = cellNumber(text(column));
    return percent === null ? null : forexDisplayChange(zoltCode, percent / 100);
  };
  const changePercent = change('CHANGERANGE');
  const flagged = ['CHANGERANGE', 'MATCH'].map((column) => cellTrend(readColumn(row, column)));
  const latest = rate('MATCH');
  const reach = [rate('WEEK52HIGH'), rate('WEEK52LOW')];
  // The highest quote of a pair that is quoted the other way round is its lowest price.
  const [high52Weeks, low52Weeks] = isInverted(zoltCode) ? reach.reverse() : reach;
  return {
    zoltCode,
    name: text('NAME') || text('NAME_EN'),
    latest,
    precision: cellPrecision(readColumn(row, 'MATCH')) ?? 2,
    previousClose: rate('PRECLOSE'),
    high52Weeks,
    low52Weeks,
    changePercent,
    changeSixMonths: change('CHANGE120DAYS'),
    changeOneYear: change('CHANGE250DAYS'),
    trend: changePercent
      ? changePercent > 0
        ? 'up'
        : 'down'
      : (flagged.find((trend) => trend !== 'flat') ?? 'flat'),
    hasLiveQuote: latest !== null,
  };
}

/** One quote for each code, in their order. */
export function useForexQuotes(codes: readonly string[]) {
  const key = normalizeCodes(codes).join(',');
  const wanted = useMemo(() => (key ? key.split(',') : []), [key]);
  const live = useLiveQuotes(wanted);
  const quotes = useMemo(() => wanted.map((code) => parseForexQuote(live.rows, code)), [live.rows, wanted]);
  return { ...live, quotes };
}
