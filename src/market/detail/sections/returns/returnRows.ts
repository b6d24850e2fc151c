/*
 * Turns monthly and yearly price bars of a security into percentage returns. loadStockReturns
 * builds one statement per bar size, runs both at once and gives each answer to parseReturnRows,
 * which compares a bar's close with the close before it. monthOf settles which month a bar belongs
 * to, whatever form its time has.
 */
import type { QuoteRow } from '~/assets/webdataclient/HalvoWebDataClient';
import { quoteLiteral } from '~/market/data/client/quoteLiteral';
import { queryRows } from '~/market/data/lists/queryRows';
import { cellNumber, cellValueText, normalizeCode, readColumn } from '~/market/data/quotes/quoteCells';

/** How a security did in a month or a year. */
export interface ReturnRow {
  /** "2024-03", "2024", or the gateway's own text. */
  time: string;
  year: string;
  /** 1 to 12; "" for a year. */
  month: string;
  /** Per cent; null without an earlier price. */
  returnRate: number | null;
}

/**
 * Keeps digits that merely look like a date from passing as one: "93005" would give the year 9300
 * and is turned down.
 */
const isYear = (year: number) => year >= 1900 && year <= 2200;

/**
 * Twelve or thirteen digits are read as milliseconds, nine or ten as seconds; other text is cut by
 * position, so "20241231" gives 2024 and 12. A lone "2024" has no month, Number('') is 0, and both
 * parts come back empty.
 */
function monthOf(text: string): { year: string; month: string } {
  const digits = text.replace(/\D/g, '');
  const instant = /^\d{12,13}$/.test(text)
    ? Number(text)
    : /^\d{9,10}$/.test(text)
      ? Number(text) * 1000
      : null;
  const date = instant === null ? null : new Date(instant);
  // "2024-3"
  const [, shortMonth] = /^\d{4}\D(\d{1,2})(?!\d)/.exec(text) ?? [];
  // UTC, so that 1704067200000 is January 2024 in every time zone; local time west of Greenwich
  // would say December.
  const [year, month] = date
    ? [date.getUTCFullYear(), date.getUTCMonth() + 1]
    : [Number(digits.slice(0, 4)), Number(shortMonth ?? digits.slice(4, 6))];
  const isMonth = isYear(year) && month >= 1 && month <= 12;
  return isMonth ? { year: String(year), month: String(month) } : { year: '', month: '' };
}

export const parseReturnRows = (rows: readonly QuoteRow[]): ReturnRow[] =>
  rows.flatMap((row) => {
    const [close, preClose] = ['MATCH', 'PRECLOSE'].map((column) => cellNumber(readColumn(row, column)));
    const text = ['TIME', '_DATE', 'HISDATE']
      .map((name) => cellValueText(readColumn(row, name)))
      .find(Boolean);
    // A bar without both prices or without a time is left out, while an unreadable time is kept as
    // text.
    if (close === null || preClose === null || !text) return [];
    const { year, month } = monthOf(text);
    // From 10 to 11 is (11 - 10) / 10 * 100 = 10. An earlier price of 0 gives null instead of
    // dividing by zero.
    const returnRate = preClose === 0 ? null : ((close - preClose) / preClose) * 100;
    return [{ time: year ? `${year}-${month.padStart(2, '0')}` : text, year, month, returnRate }];
  });

const statement = (zoltCode: string, bars: number, size: 'month' | 'year') =>
  `MDSELECT ROW -1 TO -${bars} TIME, PRECLOSE, MATCH, ZOLTCODE, NAME, NAME_EN, ZOLTTYPE, CATALOG ZCODE ${quoteLiteral(normalizeCode(zoltCode))} FROM day KLINE_ARGS (${size}, 1, forward) OPTION(ACCURATE_PRICE64, INCLUDE_HISTORY) LATENCY(500 MS)`;

interface StockReturns {
  monthly: ReturnRow[];
  yearly: ReturnRow[];
}

/** Thirty years at the most. */
export async function loadStockReturns(zoltCode: string): Promise<StockReturns> {
  // 360 monthly bars and 30 yearly ones cover the same thirty years. If either query fails, the
  // whole load fails.
  const [monthly, yearly] = await Promise.all([
    queryRows(statement(zoltCode, 360, 'month')),
    queryRows(statement(zoltCode, 30, 'year')),
  ]);
  // The parser labels by month, so a yearly bar dated 20241231 arrives as "2024-12" and is cut
  // down to "2024" here.
  return {
    monthly: parseReturnRows(monthly),
    yearly: parseReturnRows(yearly).map((row) => ({ ...row, time: row.year, month: '' })),
  };
}
