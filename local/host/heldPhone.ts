import type { Notice } from '../world';

/** What the phone that stands at "/" offers to the pages in it. */
export interface HeldPhone {
  /** Brings the chat to the front: it has a page of its own in the menu. */
  __localAssistant: () => Window;
  __localNotice: (notice: Pick<Notice, 'title' | 'text'>, open: () => void) => void;
}

/** Undefined around a page that is being tried out on its own. */
export const heldPhone = (): HeldPhone | undefined => {
  const top = (window.top ?? window) as Window & Partial<HeldPhone>;
  return top.__localAssistant && (top as Window & HeldPhone);
};

/** Without such a phone it is the page at the bottom. */
export const chatPage = (): Window => heldPhone()?.__localAssistant() ?? window.top ?? window;
