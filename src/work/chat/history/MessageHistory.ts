import { MESSAGE_PAGE_SIZE } from '../../data/records/workPages';
import type { GroupChatMessage, MessagePage } from '../../data/records/WorkRecords';
import { mergeMessages } from './mergeMessages';

/** What is there of a chat: the latest page, which comes anew with every change, and older ones before it. */
export interface MessageHistory {
  /** Oldest first. */
  messages: readonly GroupChatMessage[];
  latest: MessagePage | null;
  /** Number of the next older page; numbers count from the newest message, so they move. */
  nextOlder: number;
  isExhausted: boolean;
  /** The message before which older pages belong. */
  boundary: string | null;
  total: number | null;
}

export const emptyHistory = (messages: readonly GroupChatMessage[] = []): MessageHistory => ({
  messages,
  latest: null,
  nextOlder: 2,
  isExhausted: false,
  boundary: null,
  total: null,
});

const itemsOf = (page: MessagePage | null) => page?.items ?? [];
const firstId = (page: MessagePage | null) => itemsOf(page)[0]?.id ?? null;

const sharesAny = (messages: readonly GroupChatMessage[], page: MessagePage | null) => {
  const ids = new Set(messages.map(({ id }) => id));
  return itemsOf(page).some(({ id }) => ids.has(id));
};

export function takeLatest(history: MessageHistory, page: MessagePage): MessageHistory {
  if (history.latest === page) return history;
  const isShifted = firstId(page) !== firstId(history.latest);
  const isReset = !history.latest || (isShifted && !sharesAny(history.messages, page));
  const isEmpty = !itemsOf(page).length;
  return {
    messages: mergeMessages(history.messages, itemsOf(page)),
    latest: page,
    nextOlder: isReset ? 2 : history.nextOlder,
    isExhausted: page.has_more === false || isEmpty || (!isShifted && history.isExhausted),
    boundary: isReset ? firstId(page) : history.boundary,
    total: page.total ?? history.total,
  };
}

export function canLoadOlder({ latest, isExhausted, total, messages }: MessageHistory): boolean {
  if (!latest || isExhausted) return false;
  if (total !== null && Number.isFinite(total)) return messages.length < total;
  return latest.has_more === true || itemsOf(latest).length === MESSAGE_PAGE_SIZE;
}

/** So much has come meanwhile that the page before the known ones has another number. */
export const hasGrown = (asked: MessageHistory, page: MessagePage): boolean =>
  (page.total ?? 0) - (asked.total ?? page.total ?? 0) >= MESSAGE_PAGE_SIZE;

/** `asked` is what stood there when the page was asked for. */
export function takeOlder(history: MessageHistory, asked: MessageHistory, page: MessagePage): MessageHistory {
  const isTotalOther = page.total !== undefined && asked.total !== null && page.total !== asked.total;
  const isGrown = hasGrown(asked, page);
  const isOther = history.latest !== asked.latest;
  const isMoved = isOther && !sharesAny(itemsOf(asked.latest), history.latest);
  const anchor = isGrown ? (isOther ? firstId(history.latest) : null) : asked.boundary;
  const items = itemsOf(page);
  const isLast = !items.length || page.has_more === false || items.length < MESSAGE_PAGE_SIZE;
  const startsAnew = isGrown || isMoved;
  return {
    ...history,
    messages: mergeMessages(history.messages, items, anchor),
    boundary: startsAnew ? firstId(history.latest) : (firstId(page) ?? history.boundary),
    nextOlder: startsAnew ? 2 : asked.nextOlder + 1,
    total: isTotalOther ? Math.max(history.total ?? 0, page.total ?? 0) : history.total,
    isExhausted: history.isExhausted || (!isMoved && !isTotalOther && isLast),
  };
}
