import { useEffect, useRef, useState } from 'react';
import { useLatest } from '~/app/net/useLatest';
import type { GroupChatMessage, MessagePage } from '../../data/records/WorkRecords';
import type { AsyncResourceState } from '../../data/requests/useAsyncResource';
import { workApi } from '../../data/requests/workApi';
import { projectScopeKey, readScope, useWorkScope } from '../../data/scope/workScope';
import {
  canLoadOlder,
  emptyHistory,
  hasGrown,
  type MessageHistory,
  takeLatest,
  takeOlder,
} from './MessageHistory';

/** The messages of a chat up to the newest; what was loaded once is there again on the next visit. */
export function useMessageHistory(
  projectId: string,
  chatId: string,
  latestPage: AsyncResourceState<MessagePage>,
) {
  const scope = useWorkScope();
  const key = projectScopeKey(projectId, `history:chat:${chatId}`);
  const latest = useLatest();
  const [held, setHeld] = useState(() =>
    emptyHistory(readScope<{ items: GroupChatMessage[] }>(scope, key)?.items),
  );
  const [isLoading, setIsLoading] = useState(false);
  const history = latestPage.data ? takeLatest(held, latestPage.data) : held;
  if (history !== held) setHeld(history);
  const current = useRef<MessageHistory>(history);
  useEffect(() => {
    current.current = history;
    scope.set(key, { items: history.messages });
  }, [history, scope, key]);

  /** `onMerge` runs just before the page stands there. */
  const loadOlder = async (onMerge: () => void) => {
    if (isLoading || !canLoadOlder(history)) return;
    const isLatest = latest('older');
    let asked = history;
    let hasNews = false;
    setIsLoading(true);
    try {
      // Pages that an earlier visit has brought are passed over: who asks for more sees more.
      while (!hasNews && canLoadOlder(asked)) {
        const page = await workApi.messages(chatId, { pageNo: asked.nextOlder });
        if (!isLatest()) return;
        let base = current.current;
        if (hasGrown(asked, page)) {
          const fresh = await latestPage.refresh();
          if (!isLatest()) return;
          if (!fresh) throw new Error('消息列表已变化，请刷新后重试');
          base = takeLatest(current.current, fresh);
        }
        onMerge();
        const next = takeOlder(base, asked, page);
        setHeld(next);
        if (page.total !== asked.total && !hasGrown(asked, page)) void latestPage.refresh();
        hasNews = next.messages.length > base.messages.length;
        asked = next;
      }
    } finally {
      if (isLatest()) setIsLoading(false);
    }
  };
  return { messages: history.messages, hasOlder: canLoadOlder(history), isLoading, loadOlder };
}
