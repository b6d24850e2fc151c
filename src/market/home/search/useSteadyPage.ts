import { type FocusEvent, type UIEvent, useEffect, useRef } from 'react';

const KEYBOARD_OPEN = 'orvex-security-search-keyboard-open';

/**
 * Keeps a page with a field at its top where it is: phones push the whole page up when the keyboard opens. Scrolling
 * the page's body closes the keyboard.
 */
export function useSteadyPage() {
  const release = useRef<() => void>(undefined);
  useEffect(() => () => release.current?.(), []);

  const hold = ({ currentTarget }: FocusEvent) => {
    const page = currentTarget.closest('.app-container.safe-area-full');
    if (!page || release.current) return;
    const { scrollTop } = page;
    const restore = () => {
      page.scrollTop = scrollTop;
    };
    page.classList.add(KEYBOARD_OPEN);
    page.addEventListener('scroll', restore, { passive: true });
    release.current = () => {
      page.removeEventListener('scroll', restore);
      page.classList.remove(KEYBOARD_OPEN);
      restore();
      release.current = undefined;
    };
  };
  const closeKeyboard = ({ currentTarget: body }: UIEvent) => {
    const field = document.activeElement;
    if (!(field instanceof HTMLInputElement)) return;
    const { scrollTop } = body;
    field.blur();
    requestAnimationFrame(() => {
      body.scrollTop = scrollTop;
    });
  };
  return { field: { onFocus: hold, onBlur: () => release.current?.() }, body: { onScroll: closeKeyboard } };
}
