import { useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { QUESTION_MAX_LEN } from '~/app/base/conversation/chatConstants';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';
import { showToast } from '~/ui/showToast';

interface QuestionTextOptions {
  initialText: string;
  /** Texts that a screen puts in may be too long: the user shortens them. */
  mayOverflow: boolean;
  /** False: not sent. */
  search: (question: string) => Promise<boolean>;
  onValueChange?: (text: string) => void;
}

const withoutOuterLines = (text: string) => text.replace(/^[\r\n]+|[\r\n]+$/g, '');

/** The text of the next question: its limit, and its way out and back. */
export function useQuestionText({ initialText, mayOverflow, search, onValueChange }: QuestionTextOptions) {
  const { t } = useTranslation();
  const [text, setText] = useState(initialText);
  const [warning, setWarning] = useState('');
  const [isSending, setSending] = useState(false);
  /** Read by what ends later than the drawing that started it. */
  const latest = useRef(initialText);
  const example = useRef('');

  /** Nobody has edited it. */
  const isExample = () => example.current !== '' && latest.current.trim() === example.current.trim();
  const write = (next: string) => {
    latest.current = next;
    setText(next);
    onValueChange?.(next);
  };
  const isWithinLimit = (next: string): boolean => {
    const isFine = next.length < QUESTION_MAX_LEN;
    const message = isFine ? '' : t('maxInputText', { QUESTION_MAX_LEN });
    setWarning(message);
    if (message) void showToast(message);
    return isFine;
  };
  const fill = (value: string, { isExample = false } = {}): boolean => {
    const next = withoutOuterLines(value);
    if (!isWithinLimit(next) && !mayOverflow) return false;
    if (appStore.getState().a2a.pendingPrompt) appStore.dispatch(a2aActions.setPendingPrompt(''));
    example.current = isExample ? next : '';
    write(next);
    return true;
  };

  return {
    text,
    latest,
    isSending,
    warning,
    clearWarning: () => setWarning(''),
    write,

    /** What the user has typed in place of the text before. False: there is no room for it. */
    change(next: string, before = latest.current): boolean {
      if (!isWithinLimit(next) && next.length > before.length) return false;
      example.current = '';
      write(next);
      return true;
    },

    fill,

    /** Words that were spoken go behind those that stand there. */
    add: (words: string) => fill([latest.current, words].filter(Boolean).join('\n')),

    isExample,

    /** An example that nobody edited doesn't outlive its conversation. */
    forgetExample(): void {
      if (isExample()) write('');
      example.current = '';
    },

    /** The text stays until its question is on its way; what is written behind it meanwhile stays longer. */
    async submit(): Promise<boolean> {
      const sent = latest.current;
      example.current = '';
      setSending(true);
      setWarning('');
      const isSent = await search(sent.trim());
      setSending(false);
      const now = latest.current;
      if (isSent && now.startsWith(sent)) write(now.slice(sent.length).trimStart());
      // Another text has taken its place meanwhile.
      if (!isSent && !now.startsWith(sent)) write([sent.trim(), now].filter(Boolean).join('\n'));
      // Right after the start, the code for saying so elsewhere may not be here yet either.
      if (!isSent && !navigator.onLine) setWarning(t('composer.offline'));
      return isSent;
    },
  };
}

export type QuestionText = ReturnType<typeof useQuestionText>;
