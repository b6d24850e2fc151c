import { useCallback, useMemo, useRef, useState } from 'react';
import type { NavigationPage } from '../records/WorkRecords';
import { useWorkCachedResource } from './useWorkCachedResource';

interface PagedList<Item> {
  items: Item[];
  last: NavigationPage<Item>;
  pageCount: number;
}

const listOfPage = <Item>(page: NavigationPage<Item>): PagedList<Item> => ({
  items: page.items ?? [],
  last: page,
  pageCount: 1,
});

const follow = <Item>(list: PagedList<Item>, page: NavigationPage<Item>): PagedList<Item> => ({
  items: [...list.items, ...(page.items ?? [])],
  last: page,
  pageCount: list.pageCount + 1,
});

/** The user has loaded more than the first page, which others hand in anew. */
const isLonger = ({ pageCount }: { pageCount: number }) => pageCount > 1;

/** A list of the navigation. A refresh loads as many pages as were there and swaps them at once. */
export function usePagedWorkList<Item>(
  key: string,
  loadPage: (cursor: string) => Promise<NavigationPage<Item>>,
  firstPage?: NavigationPage<Item>,
) {
  const wantsMore = useRef(false);
  const [loadingMore, setLoadingMore] = useState(false);
  const initial = useMemo(() => firstPage && listOfPage(firstPage), [firstPage]);
  const { data, loading, error, refresh } = useWorkCachedResource<PagedList<Item>>(
    key,
    async (shown) => {
      const isMore = wantsMore.current;
      wantsMore.current = false;
      if (isMore && shown?.last.next_cursor) return follow(shown, await loadPage(shown.last.next_cursor));
      let list = listOfPage(await loadPage(''));
      while (shown && list.pageCount < shown.pageCount && list.last.has_more && list.last.next_cursor)
        list = follow(list, await loadPage(list.last.next_cursor));
      return list;
    },
    initial,
    isLonger,
  );
  const loadMore = useCallback(async () => {
    wantsMore.current = true;
    setLoadingMore(true);
    await refresh();
    setLoadingMore(false);
  }, [refresh]);
  return {
    data: data?.last ?? null,
    items: data?.items ?? [],
    loading,
    error,
    refresh,
    loadMore,
    loadingMore,
  };
}
