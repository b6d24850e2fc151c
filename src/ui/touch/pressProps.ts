import type { KeyboardEvent } from 'react';

/** Spread onto a card or row that is pressed like a button: by tap, Enter or Space. Without an action it is none. */
export function pressProps(onPress?: (() => void) | null) {
  if (!onPress) return {};
  return {
    role: 'button',
    tabIndex: 0,
    onClick: () => onPress(),
    onKeyDown: (event: KeyboardEvent) => {
      // A button inside has its own keys, and Space must not scroll the page.
      if (event.target !== event.currentTarget || (event.key !== 'Enter' && event.key !== ' ')) return;
      event.preventDefault();
      onPress();
    },
  };
}
