import type { RefObject } from 'react';

/** The text box that a popover belongs to: its element, or the handle of one. */
export type SuggestionAnchor = HTMLElement | { textareaRef: RefObject<HTMLElement | null> };

export const inputOfAnchor = (anchor: SuggestionAnchor | null): HTMLElement | null =>
  anchor && 'textareaRef' in anchor ? anchor.textareaRef.current : anchor;
