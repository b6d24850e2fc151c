import type { LiveQuoteItem } from '~/market/data/quotes/mergeLiveQuotes';
import type { Trend } from '~/market/data/quotes/quoteCells';
import type { WatchlistElement } from '~/market/data/api/normalizeWatchlistItems';

export type WatchlistRow = LiveQuoteItem<WatchlistElement>;

interface Column {
  field: keyof WatchlistRow & `quote${string}`;
  labelKey: string;
  kind: 'price' | 'percent' | 'amount';
  /** A plus stands before a rise. */
  isSigned?: boolean;
  /** Coloured by the row's trend, or always alike; the others are neutral. */
  tone?: 'row' | Trend;
}

/** The figures of a watchlist, from left to right. */
export const WATCHLIST_COLUMNS = {
  price: { field: 'quotePrice', labelKey: 'assetsWatchlistHeaderPrice', kind: 'price', tone: 'row' },
  percent: { field: 'quotePercent', labelKey: 'assetsWatchlistHeaderPercent', kind: 'percent', tone: 'row' },
  change: {
    field: 'quoteChange',
    labelKey: 'assetsWatchlistHeaderChange',
    kind: 'price',
    isSigned: true,
    tone: 'row',
  },
  open: { field: 'quoteOpen', labelKey: 'assetsWatchlistHeaderOpen', kind: 'price' },
  high: { field: 'quoteHigh', labelKey: 'assetsWatchlistHeaderHigh', kind: 'price', tone: 'up' },
  low: { field: 'quoteLow', labelKey: 'assetsWatchlistHeaderLow', kind: 'price', tone: 'down' },
  preClose: { field: 'quotePreClose', labelKey: 'assetsWatchlistHeaderPreClose', kind: 'price' },
  volume: { field: 'quoteVolume', labelKey: 'assetsWatchlistHeaderVolume', kind: 'amount' },
  turnover: { field: 'quoteTurnover', labelKey: 'assetsWatchlistHeaderTurnover', kind: 'amount' },
} as const satisfies Record<string, Column>;

export type WatchlistColumnKey = keyof typeof WATCHLIST_COLUMNS;

export const watchlistColumns = Object.entries(WATCHLIST_COLUMNS) as [WatchlistColumnKey, Column][];
