import { type RefObject, useLayoutEffect, useRef } from 'react';
import { listScroll } from '~/chat/engine/item/listScroll';
import type { QAItem } from '~/chat/engine/QAItem';

/** How long a list that has just been opened may grow while its pictures and parts arrive. */
const SETTLING_MS = 1500;

const rowOf = (list: Element, item: QAItem) =>
  list.querySelector(`.chat-list-item-${CSS.escape(item.index)}`);

/** Where the reader is after the list has changed: at a new question, at the end of what was opened, or as before. */
export function useListPlace(
  containerRef: RefObject<HTMLElement | null>,
  listRef: RefObject<HTMLElement | null>,
  data: QAItem[],
): void {
  const shown = useRef<QAItem[]>([]);

  useLayoutEffect(() => {
    const before = shown.current;
    shown.current = data;
    const container = containerRef.current;
    const list = listRef.current;
    const last = data[data.length - 1];
    if (!container || !list || !last || before === data) return undefined;
    const scroll = listScroll(container);
    const had = (item: QAItem) => before.some(({ index }) => index === item.index);

    if (!last.init && !had(last)) {
      const question = list.querySelector(`.chat-list-item-question[data-index="${CSS.escape(last.index)}"]`);
      if (question) scroll.showQuestion(question);
      return undefined;
    }
    if (!before.some((item) => data.some(({ index }) => index === item.index))) {
      scroll.toEnd();
      const stopFollowing = scroll.follow(list);
      const timer = setTimeout(stopFollowing, SETTLING_MS);
      return () => {
        clearTimeout(timer);
        stopFollowing();
      };
    }
    const firstRow = rowOf(list, data[0]);
    const formerRow = had(data[0]) ? null : rowOf(list, before[0]);
    if (firstRow && formerRow) scroll.keepRow(formerRow, scroll.topOf(firstRow));
    return undefined;
  }, [containerRef, listRef, data]);
}
