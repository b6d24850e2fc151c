import { type RefObject, useCallback, useEffectEvent, useLayoutEffect, useState } from 'react';
import type { TagInputHandle } from '../../tags/editor/TagInputProps';
import type { TextStretch } from '../../tags/editor/TextFieldElement';

const END: TextStretch = { start: Infinity, end: Infinity };

/**
 * Focuses a field with the caret at a place, usually the end, as soon as the drawing under way is done: its text, or
 * the field itself, may only come with that. Phones open the keyboard for it within the user's tap.
 */
export function useCaretCall(handle: RefObject<TagInputHandle | null>): (place?: TextStretch) => void {
  const [call, setCall] = useState<TextStretch>();
  const answer = useEffectEvent(({ start, end }: TextStretch) => {
    const field = handle.current?.textareaRef.current;
    if (!field || field.disabled) return;
    const { length } = field.value;
    field.focus({ preventScroll: true });
    field.setSelectionRange(Math.min(start, length), Math.min(end, length));
  });
  useLayoutEffect(() => {
    if (call) answer(call);
  }, [call]);
  return useCallback((place = END) => setCall({ ...place }), []);
}
