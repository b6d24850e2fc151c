import { type FocusEvent, useState } from 'react';

const isTextField = (target: EventTarget) =>
  target instanceof HTMLElement && (/^(TEXTAREA|INPUT)$/.test(target.tagName) || target.isContentEditable);

/** While the user types, the keyboard covers the bar of the system below the page. Hand `listeners` to the page's box. */
export function useKeyboardOpen() {
  const [isOpen, setIsOpen] = useState(false);
  const listeners = {
    onFocus: ({ target }: FocusEvent) => setIsOpen(isTextField(target)),
    onBlur: () => setIsOpen(false),
  };
  return { isOpen, listeners };
}
