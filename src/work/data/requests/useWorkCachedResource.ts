import { useCallback, useEffect, useLayoutEffect, useMemo, useRef, useSyncExternalStore } from 'react';
import { useWorkScope } from '../scope/workScope';
import {
  CACHE_STALE_MS,
  type CacheEntry,
  EMPTY_CACHE_ENTRY,
  getWorkCache,
  loadCacheEntry,
  seedCacheEntry,
} from './workRequestCache';

const never = () => false;

/**
 * A list that several screens show: one load and one copy for all. `initial` is what somebody has of it already; it takes
 * the place of what is shown unless that `isBeyond` it.
 */
export function useWorkCachedResource<Data>(
  key: string,
  fetcher: (shown: Data | null) => Promise<Data>,
  initial?: Data,
  isBeyond: (shown: Data) => boolean = never,
) {
  const cache = getWorkCache(useWorkScope());
  const load = useRef(fetcher);
  useLayoutEffect(() => {
    load.current = fetcher;
  });
  const subscribe = useCallback(
    (notify: () => void) => {
      const listener = (changed: string) => changed === key && notify();
      cache.listeners.add(listener);
      return () => {
        cache.listeners.delete(listener);
      };
    },
    [cache, key],
  );
  /** A key stands for one kind of data. */
  const read = useCallback(
    () => (cache.entries.get(key) ?? EMPTY_CACHE_ENTRY) as CacheEntry<Data>,
    [cache, key],
  );
  const entry = useSyncExternalStore(subscribe, read);
  const start = useCallback(
    (force: boolean) => loadCacheEntry(cache, key, () => load.current(read().data), force),
    [cache, key, read],
  );

  useEffect(() => {
    const { data } = read();
    if (initial !== undefined && !(data !== null && isBeyond(data))) seedCacheEntry(cache, key, initial);
  }, [cache, key, initial, read, isBeyond]);
  useEffect(() => {
    if (read() !== entry) return;
    const { promise, updatedAt, stale } = entry;
    const isExpired = !promise && updatedAt !== undefined && Date.now() - updatedAt >= CACHE_STALE_MS;
    if (stale || isExpired) void start(true);
    else if (initial === undefined && entry === EMPTY_CACHE_ENTRY) void start(false);
  }, [entry, initial, read, start]);

  const refresh = useCallback(() => start(true), [start]);
  return useMemo(() => {
    const isSeeded = entry === EMPTY_CACHE_ENTRY && initial !== undefined;
    return { ...entry, ...(isSeeded && { data: initial, loading: false }), refresh };
  }, [entry, initial, refresh]);
}
