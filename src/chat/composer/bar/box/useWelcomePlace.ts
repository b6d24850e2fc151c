/*
 * Keeps the scroll position of a list that shows a welcome screen while a field has the focus. The
 * position is stored on focus and put back on blur, at once and again after a delay, as the
 * closing keyboard can still move the list.
 */
import { type RefObject, useEffect, useRef } from 'react';

const WELCOME = '.new-home, .chat-expert-intro-card, .orvex-assets-chat__welcome';
/** The phone's keyboard needs this long to close. */
const KEYBOARD_MS = 350;

interface WelcomePlace {
  list: Element;
  welcome: Element;
  scrollTop: number;
}

const listAround = (field: Element) =>
  field.closest('.orvex-assets-chat-view')?.querySelector('.orvex-assets-chat');

/** Leaves a welcome screen where it was before the keyboard opened. */
export function useWelcomePlace(listRef?: RefObject<HTMLElement | null>) {
  const place = useRef<WelcomePlace>(undefined);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);

  return {
    remember(field: Element): void {
      // Focus that returns within 350 ms cancels the second scroll, which belonged to the previous
      // blur.
      clearTimeout(timer.current);
      const list = listRef?.current ?? listAround(field);
      const welcome = list?.querySelector(WELCOME);
      place.current = list && welcome ? { list, welcome, scrollTop: list.scrollTop } : undefined;
    },
    restore(field: Element): void {
      const kept = place.current;
      place.current = undefined;
      if (!kept) return;
      const restore = () => {
        // A welcome screen that has left the page meanwhile, say for a first answer, must not pull
        // the list back.
        if (document.activeElement !== field && kept.welcome.isConnected)
          kept.list.scrollTop = kept.scrollTop;
      };
      restore();
      timer.current = setTimeout(restore, KEYBOARD_MS);
    },
  };
}
