import { parseUnitAmount } from '~/market/data/api/holdingTexts';
import type { WatchlistColumn, WatchlistRow } from './watchlistColumns';

/** Null keeps the reader's own order. */
export type WatchlistSort = { column: WatchlistColumn; direction: 'desc' | 'asc' } | null;

/** Tapping a column goes through descending, ascending and unsorted. */
export function nextSort(sort: WatchlistSort, column: WatchlistColumn): WatchlistSort {
  if (sort?.column !== column) return { column, direction: 'desc' };
  return sort.direction === 'desc' ? { column, direction: 'asc' } : null;
}

/** What has no number stands last, whichever way the others go. */
export function sortWatchlist(rows: readonly WatchlistRow[], sort: WatchlistSort): readonly WatchlistRow[] {
  if (!sort) return rows;
  const { field } = sort.column;
  const sign = sort.direction === 'desc' ? -1 : 1;
  return rows
    .map((row) => ({ row, number: parseUnitAmount(row[field]) }))
    .sort((a, b) => {
      const lacks = Number(Number.isNaN(a.number)) - Number(Number.isNaN(b.number));
      return lacks || (Number.isNaN(a.number) ? 0 : sign * (a.number - b.number));
    })
    .map(({ row }) => row);
}
