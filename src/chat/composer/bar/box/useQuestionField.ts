import { type RefObject, useLayoutEffect, useMemo, useRef, useState } from 'react';
import type { TagInputHandle } from '../../tags/editor/TagInputProps';
import type { TextFieldElement, TextStretch } from '../../tags/editor/TextFieldElement';
import { useWelcomePlace } from './useWelcomePlace';

export interface QuestionField {
  handle: RefObject<TagInputHandle | null>;
  /** The phone's keyboard is up. */
  isTyping: boolean;
  /** Spread onto the field. */
  listeners: { onFocus: () => void; onBlur: () => void };
  blur: () => void;
  /** As soon as the next drawing is done: the field may be about to appear. */
  focusEnd: () => void;
  /** Where the caret is, while the field has it. */
  selection: () => TextStretch | undefined;
  select: (stretch: TextStretch) => void;
}

/** The field that the question is written into: its focus and its caret. */
export function useQuestionField(listRef?: RefObject<HTMLElement | null>): QuestionField {
  const handle = useRef<TagInputHandle>(null);
  const [isTyping, setTyping] = useState(false);
  const [focusCalls, callFocus] = useState(0);
  const welcome = useWelcomePlace(listRef);

  const actions = useMemo(() => {
    const element = (): TextFieldElement | null => handle.current?.textareaRef.current ?? null;
    const select = ({ start, end }: TextStretch) => {
      const field = element();
      if (!field || field.disabled) return;
      field.focus({ preventScroll: true });
      field.setSelectionRange(start, end);
    };
    return {
      element,
      select,
      blur: () => element()?.blur(),
      focusEnd: () => callFocus((count) => count + 1),
      selection: () => {
        const field = element();
        return field && field === document.activeElement
          ? { start: field.selectionStart, end: field.selectionEnd }
          : undefined;
      },
    };
  }, []);

  useLayoutEffect(() => {
    const end = actions.element()?.value.length;
    if (focusCalls && end !== undefined) actions.select({ start: end, end });
  }, [focusCalls, actions]);

  const listeners = {
    onFocus: () => {
      welcome.remember(actions.element()!);
      setTyping(true);
    },
    onBlur: () => {
      setTyping(false);
      welcome.restore(actions.element()!);
    },
  };
  return { handle, isTyping, listeners, ...actions };
}
