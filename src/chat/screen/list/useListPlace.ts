import { type RefObject, useEffect, useLayoutEffect, useRef } from 'react';
import { useSelector } from 'react-redux';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import { listScroll } from '~/chat/engine/item/listScroll';
import type { QAItem } from '~/chat/engine/conversation/QAItem';
import { appStore } from '~/chat/engine/store/store';
import { useIsRevealing } from '../reveal/useIsRevealing';

/** How long a list that has just been opened may grow while its pictures and parts arrive. */
const SETTLING_MS = 5000;

type ElementRef = RefObject<HTMLElement | null>;

const rowOf = (list: Element, item: QAItem) =>
  list.querySelector(`.chat-list-round[data-index="${CSS.escape(item.index)}"]`);

/** Where the reader is after the list has changed: at a new question, at the end of what was opened, or as before. */
export function useListPlace(
  containerRef: ElementRef,
  listRef: ElementRef,
  data: QAItem[],
  opensAtStart = false,
): void {
  const shown = useRef<QAItem[]>([]);
  const stopSettling = useRef<() => void>(undefined);
  useEffect(() => () => stopSettling.current?.(), []);

  useLayoutEffect(() => {
    const before = shown.current;
    shown.current = data;
    const container = containerRef.current;
    const list = listRef.current;
    const last = data[data.length - 1];
    if (!container || !list || !last || before === data) return;
    const scroll = listScroll(container);
    const had = (item: QAItem) => before.some(({ index }) => index === item.index);
    const isOther = !data.some(had);

    if (opensAtStart && (isOther || !had(last))) return;
    if (!had(last) && (!last.init || !isOther)) {
      const question = list.querySelector(`.chat-list-item-question[data-index="${CSS.escape(last.index)}"]`);
      stopSettling.current?.();
      if (question) scroll.showQuestion(question);
      return;
    }
    if (isOther) {
      stopSettling.current?.();
      scroll.toEnd();
      stopSettling.current = scroll.settle(list, SETTLING_MS);
      return;
    }
    const firstRow = rowOf(list, data[0]);
    const formerRow = had(data[0]) ? null : rowOf(list, before[0]);
    if (firstRow && formerRow) scroll.keepRow(formerRow, scroll.topOf(firstRow));
  }, [containerRef, listRef, data, opensAtStart]);

  const isRevealing = useIsRevealing();
  useEffect(() => {
    if (!isRevealing || !containerRef.current || !listRef.current) return undefined;
    return listScroll(containerRef.current).follow(listRef.current);
  }, [containerRef, listRef, isRevealing]);

  useSharePlace(containerRef, listRef);

  useLayoutEffect(() => {
    const container = containerRef.current;
    return () => void (container && listScroll(container).leaveList());
  }, [containerRef]);
}

/** While rounds are chosen for sharing the list begins at the chosen one; afterwards the reader is where he was. */
function useSharePlace(containerRef: ElementRef, listRef: ElementRef): void {
  const isSharing = useSelector(({ a2a }: ConversationState) => a2a.isShareFlag);
  const goBack = useRef<() => void>(undefined);

  useLayoutEffect(() => {
    // Taken before the choice is drawn, for which all answers unfold their steps.
    let wasSharing = appStore.getState().a2a.isShareFlag;
    return appStore.subscribe(() => {
      const { isShareFlag } = appStore.getState().a2a;
      if (isShareFlag === wasSharing) return;
      wasSharing = isShareFlag;
      if (!isShareFlag || !containerRef.current || !listRef.current) return;
      const rounds = listRef.current.querySelectorAll(':scope > .chat-list-round');
      goBack.current = listScroll(containerRef.current).markPlace(rounds);
    });
  }, [containerRef, listRef]);

  useLayoutEffect(() => {
    const list = listRef.current;
    if (!isSharing || !containerRef.current || !list) return undefined;
    const scroll = listScroll(containerRef.current);
    const [taskId] = appStore.getState().a2a.shareQAIdList;
    const row = taskId && list.querySelector(`[data-task-id="${CSS.escape(taskId)}"]`);
    if (row) scroll.hold(list, () => scroll.showRow(row));
    return () => goBack.current && scroll.hold(list, goBack.current);
  }, [containerRef, listRef, isSharing]);
}
