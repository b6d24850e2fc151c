import { useMemo } from 'react';
import type { WatchlistElement } from '~/market/data/api/normalizeWatchlistItems';
import { mergeLiveQuotes } from '~/market/data/quotes/mergeLiveQuotes';
import { useLiveQuotes } from '~/market/data/quotes/useLiveQuotes';
import { useReturnState } from '~/ui/useReturnState';
import { sortWatchlist, type WatchlistSort } from './sortWatchlist';

/** Securities with their live quotes, in the order that the reader chose. */
export function useWatchlistRows(items: readonly WatchlistElement[]) {
  const { rows: quotes } = useLiveQuotes(useMemo(() => items.map(({ code }) => code), [items]));
  const [sort, setSort] = useReturnState<WatchlistSort>('watchlist sort', null);
  const merged = useMemo(() => mergeLiveQuotes(items, quotes), [items, quotes]);
  const rows = useMemo(() => sortWatchlist(merged, sort), [merged, sort]);
  return { rows, sort, setSort };
}
