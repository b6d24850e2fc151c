import { type RefObject, useRef } from 'react';
import type { QuestionField } from './useQuestionField';

/** An answer's buttons come with its last words, or a little later. */
const LOOK_MS = 100;
const LOOKS = 30;

/** The buttons below the newest answer. */
function answerButton(list: HTMLElement | null | undefined): HTMLElement | null | undefined {
  const rounds = list?.querySelectorAll('.chat-list-round');
  return rounds?.[rounds.length - 1]?.querySelector<HTMLElement>('.orvex-answer-footer-actions button');
}

/**
 * Sending switches the field off and takes its button away, and with them the focus. For those who sent by key it goes
 * on to "stop" and then to the answer's buttons. All others keep their phone's keyboard closed.
 */
export function useSendingFocus(listRef: RefObject<HTMLElement | null> | undefined, field: QuestionField) {
  const isByKey = useRef(false);

  const findAnswer = (looksLeft: number) => {
    if (document.activeElement !== document.body) return;
    const button = answerButton(listRef?.current);
    if (button) button.focus();
    else if (looksLeft) setTimeout(() => findAnswer(looksLeft - 1), LOOK_MS);
    else field.focus();
  };
  return {
    /** A tap leaves the focus where it was: only keys press a button that has it. */
    noteSending(isKey = !!document.activeElement?.matches('button')): void {
      isByKey.current = isKey;
    },
    /** The question stays here. */
    noteRefusal(): void {
      if (isByKey.current) field.focus();
      isByKey.current = false;
    },
    /** For the button that stops the answer: call it as it comes, and what it returns as it goes. */
    follow(stop: HTMLElement): () => void {
      if (isByKey.current) stop.focus();
      isByKey.current = false;
      return () => {
        if (document.activeElement === stop) setTimeout(() => findAnswer(LOOKS), LOOK_MS);
      };
    },
  };
}

export type SendingFocus = ReturnType<typeof useSendingFocus>;
