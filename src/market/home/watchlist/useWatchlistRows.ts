import { useEffect, useMemo, useRef, useState } from 'react';
import type { WatchlistElement } from '~/market/data/api/normalizeWatchlistItems';
import { mergeLiveQuotes } from '~/market/data/quotes/mergeLiveQuotes';
import { useLiveQuotes } from '~/market/data/quotes/useLiveQuotes';
import { sortWatchlist, type WatchlistSort } from './sortWatchlist';
import type { WatchlistRow } from './watchlistColumns';

/** The click comes a little after the finger has gone. */
const AFTER_TOUCH_MS = 100;

function keepOrder(rows: readonly WatchlistRow[], codes: readonly string[]): readonly WatchlistRow[] {
  const places = new Map(codes.map((code, place) => [code, place]));
  const placeOf = ({ code }: WatchlistRow) => places.get(code) ?? codes.length;
  return [...rows].sort((a, b) => placeOf(a) - placeOf(b));
}

/**
 * Securities with their live quotes, in the order that the reader chose. Prices may change it twice a second, so it
 * holds while a finger is down on the element that gets `holdProps`: the tap would land on a neighbour.
 */
export function useWatchlistRows(items: readonly WatchlistElement[]) {
  const { rows: quotes } = useLiveQuotes(useMemo(() => items.map(({ code }) => code), [items]));
  const merged = useMemo(() => mergeLiveQuotes(items, quotes), [items, quotes]);
  const [sort, setSort] = useState<WatchlistSort>(null);
  const [held, setHeld] = useState<readonly string[] | null>(null);
  const rows = useMemo(
    () => (held && sort ? keepOrder(merged, held) : sortWatchlist(merged, sort)),
    [merged, sort, held],
  );

  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);
  const release = () => {
    timer.current = setTimeout(() => setHeld(null), AFTER_TOUCH_MS);
  };
  const holdProps = {
    onPointerDown() {
      clearTimeout(timer.current);
      if (sort) setHeld(rows.map(({ code }) => code));
    },
    onPointerUp: release,
    onPointerCancel: release,
  };
  return { rows, sort, setSort, holdProps };
}
