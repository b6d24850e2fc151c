import type { KeyboardEvent } from 'react';
import type { TextFieldElement } from './TextFieldElement';

const SIDES: Partial<Record<string, string>> = { ArrowLeft: 'left', ArrowRight: 'right' };
/** A chip and the invisible characters on its two sides. */
const MOST_STEPS = 3;

/**
 * One press of an arrow key passes one character or one chip. Browsers stop at the invisible characters around chips,
 * too, where nothing seems to move. False: the key is none of these.
 */
export function stepCaret(field: TextFieldElement, event: KeyboardEvent): boolean {
  const { key, shiftKey, altKey, ctrlKey, metaKey } = event;
  const side = SIDES[key];
  const selection = getSelection();
  // Words and lines, and the end of a selection, are the browser's.
  if (!side || altKey || ctrlKey || metaKey || !selection || !(shiftKey || selection.isCollapsed))
    return false;
  const places = () => `${field.selectionStart} ${field.selectionEnd}`;
  const before = places();
  for (let step = 0; step < MOST_STEPS && places() === before; step += 1)
    selection.modify(shiftKey ? 'extend' : 'move', side, 'character');
  return true;
}
