import { type RefCallback, useCallback, useEffect, useRef, useState } from 'react';
import { whenNear } from '../whenNear';
import { type Loaded, useLoad } from './useLoad';

/** Far enough for a page to be there when one scrolls to its place. */
const AHEAD = 600;

interface Page<Item, Next> {
  items: readonly Item[];
  /** What the service wants to hear for the page behind this one: a number, a cursor. Undefined at the end. */
  next?: Next;
}

interface Shown<Item, Next> extends Page<Item, Next> {
  /** Of those that brought something. */
  pageCount: number;
}

export type Pages<Item> = Loaded<readonly Item[]> & {
  /** Loads the pages that are there anew and swaps them at once. */
  refresh: () => void;
  /** Nothing comes behind what is there. */
  isComplete: boolean;
  /** Stands behind the last row; `PagesEnd` has it. */
  endRef: RefCallback<HTMLDivElement>;
};

interface PagesOptions<Item, Next> {
  /** As for `useLoad`. */
  key: string | false | null | undefined;
  /** `next` is undefined for the first page. */
  load: (next: Next | undefined, signal: AbortSignal) => Promise<Page<Item, Next>>;
  /** Lists grow while one reads: what has moved to the next page isn't shown twice. */
  idOf: (item: Item) => unknown;
  /** How many pixels before its place the next page is asked for. */
  aheadPx?: number;
}

/**
 * A list that comes page by page as one scrolls on.
 *
 *     const notices = usePages({ key: 'notices', load: loadNotices, idOf: ({ id }) => id });
 *     return (
 *       <>
 *         {notices.data?.map((notice) => <NoticeRow key={notice.id} notice={notice} />)}
 *         <PagesEnd of={notices} empty={t('noNotices')} />
 *       </>
 *     );
 */
export function usePages<Item, Next>({
  key,
  load,
  idOf,
  aheadPx = AHEAD,
}: PagesOptions<Item, Next>): Pages<Item> {
  /** In the state, since a list may be hidden and drawn anew with the same rows. */
  const [end, setEnd] = useState<HTMLDivElement | null>(null);
  /** Stays until the page is here, so that a retry asks for that page. */
  const wantsNext = useRef(false);

  const list = useLoad<Shown<Item, Next>>(key, async (signal, shown) => {
    const isNext = wantsNext.current && shown?.next !== undefined;
    let all: Shown<Item, Next> = isNext ? shown : { items: [], pageCount: 0 };
    const pageCount = isNext ? shown.pageCount + 1 : (shown?.pageCount ?? 1);
    let repeated = 0;
    do {
      const { items, next } = await load(all.next, signal);
      const rows = new Map(all.items.map((item) => [idOf(item), item]));
      // One that comes again keeps its place, and is as it is now.
      for (const item of items) rows.set(idOf(item), item);
      const hasNews = rows.size > all.items.length;
      repeated = hasNews ? 0 : repeated + items.length;
      // What has come in front meanwhile pushes no more than all known rows on. A service that repeats itself beyond
      // that would be asked for ever.
      const mayHaveMore = items.length > 0 && repeated <= all.items.length;
      all = {
        items: [...rows.values()],
        next: mayHaveMore ? next : undefined,
        pageCount: all.pageCount + (hasNews ? 1 : 0),
      };
    } while (all.next !== undefined && (all.pageCount < pageCount || repeated));
    wantsNext.current = false;
    return all;
  });

  const { status, data, retry } = list;
  const hasNext = status === 'ready' && data?.next !== undefined;
  useEffect(() => {
    if (!hasNext || !end) return undefined;
    return whenNear(end, aheadPx, () => {
      wantsNext.current = true;
      retry();
    });
  }, [hasNext, data, end, retry, aheadPx]);

  const refresh = useCallback(() => {
    wantsNext.current = false;
    retry();
  }, [retry]);
  const common = { refresh, endRef: setEnd, isComplete: status === 'ready' && data?.next === undefined };
  return { ...withItems(list), ...common };
}

function withItems<Item, Next>(list: Loaded<Shown<Item, Next>>): Loaded<readonly Item[]> {
  if (list.status === 'ready') return { ...list, data: list.data.items };
  return { ...list, data: list.data?.items };
}
