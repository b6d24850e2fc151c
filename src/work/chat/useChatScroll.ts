import { glide } from '~/app/base/glide';
import { type RefObject, useCallback, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { listScroll } from '~/chat/engine/item/listScroll';
import { readScope, useWorkScope } from '../data/scope/workScope';

const AT_END_PX = 80;
const HIGHLIGHT_MS = 3000;

interface ChatScroll {
  /** Holds nothing but the messages, and scrolls. */
  list: RefObject<HTMLDivElement | null>;
  /** Everything in it. */
  content: RefObject<HTMLDivElement | null>;
  /** Where the user's place is kept. */
  scopeKey: string;
  isShown: boolean;
  /** A message to bring into the middle; "" for the user's own place, else the end. */
  target: string;
  /** Another one brings the message there again. */
  visit: string;
  /** Of what is drawn: rows have come or gone. */
  rows: unknown;
  /** What the user is asked for, and how often he has wanted to see it. */
  asked: { inputId?: string; focusKey: number };
}

/** Where the list stands when a message is in its middle. */
function centredTop(box: HTMLElement, id: string): number | undefined {
  const row = box.querySelector(`[data-work-message-id="${CSS.escape(id)}"]`);
  return row ? listScroll(box).topOf(row) - (box.clientHeight - row.clientHeight) / 2 : undefined;
}

/** New messages come into view for who reads the newest, and pull nobody else down. */
export function useChatScroll(options: ChatScroll) {
  const { list, content, scopeKey, isShown, target, visit, rows } = options;
  const { inputId, focusKey } = options.asked;
  const scope = useWorkScope();
  const [isAtEnd, setIsAtEnd] = useState(true);
  const [located, setLocated] = useState('');
  const place = useRef<() => unknown>(undefined);

  useLayoutEffect(() => {
    place.current?.();
    place.current = undefined;
  }, [rows]);

  useEffect(() => {
    const [box, inner] = [list.current, content.current];
    if (!isShown || !box || !inner || target) return undefined;
    const scroll = listScroll(box);
    const saved = readScope<number>(scope, scopeKey);
    if (saved === undefined) scroll.toEnd();
    else scroll.moveTo(saved);
    let frame = 0;
    const look = () => {
      frame = 0;
      const isEnd = box.scrollHeight - box.scrollTop - box.clientHeight <= AT_END_PX;
      setIsAtEnd(isEnd);
      // Who was at the end finds the newest there next time.
      if (isEnd) scope.delete(scopeKey);
      else scope.set(scopeKey, box.scrollTop);
    };
    const schedule = () => {
      frame ||= requestAnimationFrame(look);
    };
    schedule();
    box.addEventListener('scroll', schedule, { passive: true });
    const observer = new ResizeObserver(schedule);
    observer.observe(inner);
    return () => {
      cancelAnimationFrame(frame);
      box.removeEventListener('scroll', schedule);
      observer.disconnect();
    };
  }, [list, content, scope, scopeKey, isShown, target]);

  const known = useRef({ inputId: '', focusKey });
  useEffect(() => {
    const [box, inner] = [list.current, content.current];
    if (!isShown || !box || !inner || target) return undefined;
    const scroll = listScroll(box);
    const card = inputId && box.querySelector(`[data-work-clarify-input="${CSS.escape(inputId)}"]`);
    const earlier = known.current;
    known.current = { inputId: card ? inputId : '', focusKey };
    if (!card) return scroll.follow(inner);
    // It stands in place of the message box: nothing that comes meanwhile pushes it out of sight. Who reads elsewhere
    // isn't taken there, unless he has asked for it or has just dealt with another one.
    const isAsked = earlier.focusKey !== focusKey || (earlier.inputId && earlier.inputId !== inputId);
    if (isAsked || !scope.has(scopeKey)) scroll.hold(inner, () => scroll.moveTo(scroll.topOf(card)));
    return undefined;
  }, [list, content, scope, scopeKey, isShown, target, inputId, focusKey]);

  useEffect(() => {
    const box = list.current;
    if (!box || !isShown || !target) return undefined;
    const top = centredTop(box, target);
    if (top === undefined) return undefined;
    listScroll(box).moveTo(top);
    setLocated(target);
    const timer = setTimeout(() => setLocated(''), HIGHLIGHT_MS);
    return () => clearTimeout(timer);
  }, [list, isShown, target, visit]);

  /** Before rows are put above what the user reads. */
  const holdPlace = useCallback(() => {
    const box = list.current;
    if (box) place.current = listScroll(box).markPlace(box.querySelectorAll('[data-work-message-id]'));
  }, [list]);
  const toEnd = useCallback(() => {
    if (list.current) listScroll(list.current).toEnd();
  }, [list]);
  const toMessage = useCallback(
    (id: string) => {
      const top = list.current && centredTop(list.current, id);
      list.current?.scrollTo({ top: top ?? undefined, behavior: glide() });
    },
    [list],
  );
  /** The list begins at its end again. */
  const forgetPlace = useCallback(() => void scope.delete(scopeKey), [scope, scopeKey]);
  return { isAtEnd: isAtEnd && !target, located, holdPlace, toEnd, toMessage, forgetPlace };
}
