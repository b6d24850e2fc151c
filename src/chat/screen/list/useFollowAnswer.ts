import { type RefObject, useEffect, useRef } from 'react';
import { listScroll } from '~/chat/engine/item/listScroll';

/** The end of an answer is drawn bit by bit, and its pictures take a while. */
const SETTLING_MS = 4000;

/** The list follows the answer in this row while it grows. */
export function useFollowAnswer(
  containerRef: RefObject<HTMLElement | null>,
  isGrowing: boolean,
): { row: RefObject<HTMLDivElement | null>; showQuestion: () => void } {
  const row = useRef<HTMLDivElement>(null);
  useEffect(() => {
    const container = containerRef.current;
    if (!isGrowing || !container || !row.current) return undefined;
    const scroll = listScroll(container);
    const element = row.current;
    const stopFollowing = scroll.follow(element);
    return () => {
      stopFollowing();
      if (element.isConnected) scroll.settle(element, SETTLING_MS);
    };
  }, [containerRef, isGrowing]);
  const showQuestion = () => {
    const question = row.current?.querySelector('.chat-list-item-question');
    if (question && containerRef.current) listScroll(containerRef.current).showQuestion(question);
  };
  return { row, showQuestion };
}
