import { useState } from 'react';
import { forAccount } from '~/app/net/forAccount';
import { getLinkStatus } from '~/chat/partners/linkApi';
import { type Pages, usePages } from '~/ui/load/usePages';
import { type Creative, listCreatives } from '../creativeApi';
import { resetLinkCaches } from '../resetLinkCaches';

/** Only who has links can look for creatives. */
class NoLinks extends Error {
  /** The service has said so; else it has said nothing. */
  constructor(readonly isCertain: boolean) {
    super('Links are not activated');
  }
}

interface CreativeList {
  items: readonly Creative[];
  next?: number;
}

async function loadPage(keyword: string, categoryId: string, page: number): Promise<CreativeList> {
  const status = await getLinkStatus();
  if (status !== 'activated') throw new NoLinks(status === 'not_activated');
  const { items, hasMore } = await listCreatives({ page, keyword, categoryId });
  return { items, next: hasMore ? page + 1 : undefined };
}

/** As far as the reader has scrolled through them: whoever comes back to a category finds all of it at once. */
const lists = forAccount((keyword: string, categoryId: string) => loadPage(keyword, categoryId, 1), {
  most: 12,
});

export interface CreativePages {
  list: Pages<Creative>;
  /** Undefined until the service has been asked. */
  hasLinks?: boolean;
  /** There is nothing to try again: links have to be activated first. */
  isUnavailable: boolean;
}

/** The creatives of a category, or of all without one, that match the keyword. Without `isWanted` they wait. */
export function useCreatives({ keyword = '', categoryId = '', isWanted = true }): CreativePages {
  const list = usePages<Creative, number>({
    key: isWanted && `creatives ${JSON.stringify([keyword, categoryId])}`,
    load: async (next, signal) => {
      if (next === undefined) return lists.get(keyword, categoryId);
      const page = await loadPage(keyword, categoryId, next);
      const before = lists.peek(keyword, categoryId);
      // Another user has a list of his own by now.
      if (before?.next === next && !signal.aborted)
        lists.set({ ...page, items: [...before.items, ...page.items] }, keyword, categoryId);
      return page;
    },
    idOf: ({ id }) => id,
  });

  const refusal = list.status === 'failed' && list.error instanceof NoLinks ? list.error : undefined;
  // What fails otherwise tells nothing about it.
  const [known, setKnown] = useState<boolean>();
  const hasLinks = list.status === 'ready' || (refusal ? false : known);
  if (hasLinks !== known) setKnown(hasLinks);

  const refresh = () => {
    resetLinkCaches();
    lists.forget();
    list.refresh();
  };
  const withItems = (): Pages<Creative> => {
    if (list.status === 'loading' && !list.data)
      return { ...list, data: lists.peek(keyword, categoryId)?.items };
    return refusal && list.status === 'failed' ? { ...list, data: undefined } : list;
  };
  return { list: { ...withItems(), refresh }, hasLinks, isUnavailable: refusal?.isCertain === true };
}
