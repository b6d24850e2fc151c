import type { QuoteRow } from '~/assets/webdataclient/HalvoWebDataClient';
import { cellPrecision, cellText, cellTrend, normalizeCode, readColumn, type Trend } from './quoteCells';

interface QuoteFields {
  quotePrice: string;
  /** Change in per cent. */
  quotePercent: string;
  quotePercentPrecision: number | null;
  quoteTrend: Trend;
  hasLiveQuote: boolean;
  quoteChange?: string;
  quoteOpen?: string;
  quoteHigh?: string;
  quoteLow?: string;
  quotePreClose?: string;
  quoteVolume?: string;
  quoteTurnover?: string;
}

export type LiveQuoteItem<Item> = Item & QuoteFields & { name?: string };

const WITHOUT_QUOTE = {
  quotePrice: '',
  quotePercent: '',
  quotePercentPrecision: null,
  quoteTrend: 'flat',
  hasLiveQuote: false,
} satisfies QuoteFields;

/** Of the day's change, else of the latest price. */
export function rowTrend(row: QuoteRow): Trend {
  const trend = cellTrend(readColumn(row, 'CHANGERANGE'));
  return trend === 'flat' ? cellTrend(readColumn(row, 'MATCH')) : trend;
}

export const rowCode = (row: QuoteRow): string => normalizeCode(cellText(readColumn(row, 'ZOLTCODE')));

function withQuote<Item extends { name?: string }>(
  item: Item,
  row: QuoteRow | undefined,
): LiveQuoteItem<Item> {
  if (!row) return { ...item, ...WITHOUT_QUOTE };
  const text = (column: string) => cellText(readColumn(row, column));
  const [quotePrice, quotePercent] = [text('MATCH'), text('CHANGERANGE')];
  return {
    ...item,
    name: text('NAME') || item.name,
    quotePrice,
    quotePercent,
    quotePercentPrecision: cellPrecision(readColumn(row, 'CHANGERANGE')),
    quoteChange: text('CHANGE'),
    quoteOpen: text('OPEN'),
    quoteHigh: text('HIGH'),
    quoteLow: text('LOW'),
    quotePreClose: text('PRECLOSE'),
    quoteVolume: text('VOLUME'),
    quoteTurnover: text('TURNOVER'),
    quoteTrend: rowTrend(row),
    hasLiveQuote: Boolean(quotePrice || quotePercent),
  };
}

/** Lays quotes onto a screen's list. */
export function mergeLiveQuotes<Item extends { code: unknown; name?: string }>(
  items: readonly Item[],
  rows: readonly QuoteRow[],
): LiveQuoteItem<Item>[] {
  const byCode = new Map(rows.map((row) => [rowCode(row), row]));
  return items.map((item) => withQuote(item, byCode.get(normalizeCode(item.code))));
}
