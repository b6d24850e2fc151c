import { useCallback, useEffect, useRef, useState } from 'react';
import { useSelector } from 'react-redux';
import { keepEqual } from '~/app/base/records/keepEqual';
import { getUserId } from '~/app/host/hostUser';
import { ServiceError } from '~/app/net/callService';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import { searchChatHistory } from '~/chat/engine/services/chatDataApi';
import { type Pages, usePages } from '~/ui/load/usePages';
import { type HistoryPlace, loadHistoryBatch, PAGE_SIZE, placeBefore } from './loadHistoryBatch';
import { readSessions, sessionKey, type SessionListItem } from '../rows/SessionListItem';
import { useChangedRows } from './useChangedRows';

/** Some hosts know their user only a little later than the page asks. */
const USER_PAUSE_MS = 300;
const USER_READS = 20;

/** Undefined while the host is being asked, "" when it names nobody. */
function useHostUser(): string | undefined {
  const [userId, setUserId] = useState(() => getUserId() || undefined);
  const isAwaited = userId === undefined;
  useEffect(() => {
    if (!isAwaited) return undefined;
    let reads = 1;
    const timer = setInterval(() => {
      reads += 1;
      const id = getUserId();
      if (id || reads >= USER_READS) setUserId(id);
    }, USER_PAUSE_MS);
    return () => clearInterval(timer);
  }, [isAwaited]);
  return userId;
}

async function search(keyword: string, pageNo: number, businessCode?: number | string) {
  const { code, data } = await searchChatHistory({ keyword, businessCode, pageNo, pageSize: PAGE_SIZE });
  if (Number(code) !== 200) throw new ServiceError(code ?? 'refused');
  const items = readSessions(data?.list);
  return { items, next: items.length < PAGE_SIZE ? undefined : pageNo + 1 };
}

/** A list that is loaded again keeps the rows that stayed the same, so that they aren't drawn again. */
function useKnownItems() {
  const known = useRef(new Map<unknown, SessionListItem>());
  return useCallback(
    (items: SessionListItem[]) =>
      items.map((item) => {
        const key = sessionKey(item);
        const kept = keepEqual(known.current.get(key), item);
        known.current.set(key, kept);
        return kept;
      }),
    [],
  );
}

/** Like the host's own drawers: the next page comes at the very end. */
const AHEAD_PX = 24;

export interface SessionHistory {
  /** The load behind the list, for `PagesEnd`. */
  pages: Pages<SessionListItem>;
  historyList: readonly SessionListItem[] | undefined;
  /** Shows another conversation in place of this one, or null for none. */
  change: (after: SessionListItem | null, before: SessionListItem) => void;
}

/** The user's conversations, favourites first; with a keyword those whose titles have it. */
export function useSessionHistory({
  keyword,
  enabled,
}: {
  keyword: string;
  enabled: boolean;
}): SessionHistory {
  const businessCode = useSelector(({ a2a }: ConversationState) => a2a.agentInfo.businessCode);
  const userId = useHostUser();
  const isWanted = enabled && userId !== undefined;
  /** A conversation that left its list moves those behind it up, the first of the next page to this one. */
  const hasLeft = useRef<Partial<Record<'true' | 'false', boolean>>>({});

  const keep = useKnownItems();
  const all = usePages<SessionListItem, HistoryPlace>({
    key: isWanted && !keyword && `history ${businessCode}`,
    load: async (next, signal) => {
      if (!userId) return { items: [] };
      const hasMoved = next && next.pageNo > 1 && hasLeft.current[`${next.favoriteFlag}`];
      const from = hasMoved ? placeBefore(next) : next;
      const { items, next: behind } = await loadHistoryBatch(from, { businessCode, signal });
      hasLeft.current = {};
      return { items: keep(items), next: behind };
    },
    idOf: sessionKey,
    aheadPx: AHEAD_PX,
  });
  const found = usePages<SessionListItem, number>({
    key: isWanted && !!userId && keyword && `search ${businessCode} ${keyword}`,
    load: (pageNo = 1) => search(keyword, pageNo, businessCode),
    idOf: sessionKey,
    aheadPx: AHEAD_PX,
  });

  const pages = keyword ? found : all;
  const [allShown, changeAll] = useChangedRows(all.data);
  const [foundShown, changeFound] = useChangedRows(found.data);
  const { refresh } = pages;
  const isLoading = pages.status === 'loading';
  const change = (after: SessionListItem | null, before: SessionListItem) => {
    const isMeant = (row: SessionListItem) => sessionKey(row) === sessionKey(before);
    changeAll(isMeant, () => after);
    changeFound(isMeant, () => after);
    if (after?.favoriteFlag !== before.favoriteFlag)
      hasLeft.current[`${before.favoriteFlag === true}`] = true;
    // An answer that is on its way may be older than the change.
    if (isLoading) refresh();
  };
  // Rows are drawn again when they get another function: all of them with every page.
  const latestChange = useRef(change);
  useEffect(() => {
    latestChange.current = change;
  });
  const rowChange = useCallback<typeof change>((after, before) => latestChange.current(after, before), []);
  return { pages, historyList: keyword ? foundShown : allShown, change: rowChange };
}
