import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { hasMorePages } from '../../data/records/workPages';
import type { GroupChatMessage, MessagePage } from '../../data/records/WorkRecords';
import { workApi } from '../../data/requests/workApi';
import { mergeMessages } from './mergeMessages';

interface Window {
  items: readonly GroupChatMessage[];
  total?: number;
  older: number | null;
  newer: number | null;
  /** Grows when the message had to be looked for again. */
  revision: number;
}

type Location =
  { status: 'loading' } | { status: 'failed'; error: unknown } | { status: 'ready'; shown: Window };
type Direction = 'older' | 'newer';

const windowOf = (page: MessagePage, revision: number): Window => {
  const pageNo = page.pageNo ?? 1;
  return {
    items: page.items ?? [],
    total: page.total,
    older: hasMorePages(page, pageNo) ? pageNo + 1 : null,
    newer: pageNo > 1 ? pageNo - 1 : null,
    revision,
  };
};

/** The part of a chat around one message. `visit` is another one for each way there. */
export function useMessageLocation(chatId: string, messageId: string, visit: string) {
  const [location, setLocation] = useState<Location>({ status: 'loading' });
  const [direction, setDirection] = useState<Direction>();
  const [attempt, setAttempt] = useState(0);
  const request = useRef(new AbortController());

  const locate = async (revision: number) => {
    const { signal } = request.current;
    const page = await workApi.messages(chatId, { aroundMessageId: messageId, signal });
    if (!page.items?.some(({ id }) => id === messageId)) throw new Error('Message not found');
    return windowOf(page, revision);
  };
  const start = useEffectEvent(async () => {
    const { signal } = request.current;
    try {
      const shown = await locate(1);
      if (!signal.aborted) setLocation({ status: 'ready', shown });
    } catch (error) {
      if (!signal.aborted) setLocation({ status: 'failed', error });
    }
  });
  useEffect(() => {
    if (!messageId) return undefined;
    const own = new AbortController();
    request.current = own;
    setLocation({ status: 'loading' });
    setDirection(undefined);
    void start();
    return () => own.abort();
  }, [chatId, messageId, visit, attempt]);

  /** `onMerge` runs just before the page stands there. */
  const load = async (to: Direction, onMerge: () => void) => {
    if (location.status !== 'ready' || direction) return;
    const { shown } = location;
    const pageNo = shown[to];
    const { signal } = request.current;
    if (pageNo === null) return;
    setDirection(to);
    try {
      const page = await workApi.messages(chatId, { pageNo, signal });
      const isMoved = page.total !== undefined && shown.total !== undefined && page.total !== shown.total;
      const next = isMoved ? await locate(shown.revision + 1) : undefined;
      if (signal.aborted) return;
      if (!next) onMerge();
      const anchor = to === 'older' ? shown.items[0]?.id : undefined;
      const items = mergeMessages(shown.items, page.items ?? [], anchor);
      const { older, newer } = windowOf({ ...page, pageNo }, 0);
      const grown = { ...shown, items, ...(to === 'older' ? { older } : { newer }) };
      setLocation({ status: 'ready', shown: next ?? grown });
    } catch (error) {
      if (!signal.aborted) throw error;
    } finally {
      if (!signal.aborted) setDirection(undefined);
    }
  };
  return { location, isLoading: direction !== undefined, load, retry: () => setAttempt(attempt + 1) };
}
