import { useMemo, useState } from 'react';
import type { WatchlistElement } from '~/market/data/api/normalizeWatchlistItems';
import { mergeLiveQuotes } from '~/market/data/quotes/mergeLiveQuotes';
import { useLiveQuotes } from '~/market/data/quotes/useLiveQuotes';
import { useStill } from '~/ui/touch/useStill';
import { sortWatchlist, type WatchlistSort } from './sortWatchlist';
import type { WatchlistRow } from './watchlistColumns';

function keepOrder(rows: readonly WatchlistRow[], before: readonly WatchlistRow[]): readonly WatchlistRow[] {
  const places = new Map(before.map(({ code }, place) => [code, place]));
  const placeOf = ({ code }: WatchlistRow) => places.get(code) ?? before.length;
  return [...rows].sort((a, b) => placeOf(a) - placeOf(b));
}

/**
 * Securities with their live quotes, in the order that the reader chose. It holds while a
 * finger is down on the element that gets `holdProps`; prices go on changing.
 */
export function useWatchlistRows(items: readonly WatchlistElement[]) {
  const { rows: quotes } = useLiveQuotes(useMemo(() => items.map(({ code }) => code), [items]));
  const merged = useMemo(() => mergeLiveQuotes(items, quotes), [items, quotes]);
  const [sort, setSort] = useState<WatchlistSort>(null);
  const sorted = useMemo(() => sortWatchlist(merged, sort), [merged, sort]);
  const { shown, holdProps } = useStill(sorted);
  const rows = useMemo(() => (shown === sorted ? sorted : keepOrder(sorted, shown)), [shown, sorted]);
  return { rows, sort, setSort, holdProps };
}
