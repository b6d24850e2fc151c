import type { WatchlistElement } from '~/market/data/api/normalizeWatchlistItems';
import type { LiveQuoteItem } from '~/market/data/quotes/mergeLiveQuotes';
import type { Trend } from '~/market/data/quotes/quoteCells';

export type WatchlistRow = LiveQuoteItem<WatchlistElement>;

interface Column {
  key: string;
  field: Exclude<keyof WatchlistRow & `quote${string}`, 'quotePercentPrecision' | 'quoteTrend'>;
  labelKey: string;
  kind: 'price' | 'percent' | 'amount';
  /** A plus stands before a rise. */
  isSigned?: boolean;
  /** Coloured by the row's trend, or always alike; the others are neutral. */
  tone?: 'row' | Trend;
}

/** The figures of a watchlist, from left to right. */
export const WATCHLIST_COLUMNS = [
  { key: 'price', field: 'quotePrice', labelKey: 'assetsWatchlistHeaderPrice', kind: 'price', tone: 'row' },
  {
    key: 'percent',
    field: 'quotePercent',
    labelKey: 'assetsWatchlistHeaderPercent',
    kind: 'percent',
    tone: 'row',
  },
  {
    key: 'change',
    field: 'quoteChange',
    labelKey: 'assetsWatchlistHeaderChange',
    kind: 'price',
    isSigned: true,
    tone: 'row',
  },
  { key: 'open', field: 'quoteOpen', labelKey: 'assetsWatchlistHeaderOpen', kind: 'price' },
  { key: 'high', field: 'quoteHigh', labelKey: 'assetsWatchlistHeaderHigh', kind: 'price', tone: 'up' },
  { key: 'low', field: 'quoteLow', labelKey: 'assetsWatchlistHeaderLow', kind: 'price', tone: 'down' },
  { key: 'preClose', field: 'quotePreClose', labelKey: 'assetsWatchlistHeaderPreClose', kind: 'price' },
  { key: 'volume', field: 'quoteVolume', labelKey: 'assetsWatchlistHeaderVolume', kind: 'amount' },
  { key: 'turnover', field: 'quoteTurnover', labelKey: 'assetsWatchlistHeaderTurnover', kind: 'amount' },
] as const satisfies readonly Column[];

export type WatchlistColumn = Column & (typeof WATCHLIST_COLUMNS)[number];
