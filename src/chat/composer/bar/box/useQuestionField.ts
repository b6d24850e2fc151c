import { type RefObject, useRef, useState } from 'react';
import { getAccountScope } from '~/app/net/accountScope';
import type { TagInputHandle } from '../../tags/editor/TagInputProps';
import type { TextFieldElement, TextStretch } from '../../tags/editor/TextFieldElement';
import { useCaretCall } from './useCaretCall';
import { useWelcomePlace } from './useWelcomePlace';

export interface QuestionField {
  handle: RefObject<TagInputHandle | null>;
  /** The phone's keyboard is up. */
  isTyping: boolean;
  /** Spread onto the field. */
  listeners: { onPointerDown: () => void; onFocus: () => void; onBlur: () => void };
  blur: () => void;
  /** Puts the caret there, else behind the text. */
  focus: (place?: TextStretch) => void;
  /** Where the caret is, while the field has it. */
  selection: () => TextStretch | undefined;
}

/** The field that the question is written into: its focus and its caret. */
export function useQuestionField(
  listRef: RefObject<HTMLElement | null> | undefined,
  { isUsable }: { isUsable: boolean },
): QuestionField {
  const handle = useRef<TagInputHandle>(null);
  const [isTyping, setTyping] = useState(false);
  // Fields that vanish or are switched off tell nobody that they lose the focus.
  if (isTyping && !isUsable) setTyping(false);
  const focus = useCaretCall(handle);
  const welcome = useWelcomePlace(listRef);
  const element = (): TextFieldElement | null => handle.current?.textareaRef.current ?? null;

  const listeners = {
    // Whoever has signed in without a word gets his own screen before he writes.
    onPointerDown: () => void getAccountScope(),
    onFocus: () => {
      welcome.remember(element()!);
      setTyping(true);
    },
    onBlur: () => {
      setTyping(false);
      welcome.restore(element()!);
    },
  };
  return {
    handle,
    isTyping,
    listeners,
    blur: () => element()?.blur(),
    focus,
    selection: () => {
      const field = element();
      return field && field === document.activeElement
        ? { start: field.selectionStart, end: field.selectionEnd }
        : undefined;
    },
  };
}
