import { useEffect, useMemo, useState, useSyncExternalStore } from 'react';
import type { AnswerPlaybackController } from '~/chat/engine/item/answerContexts';
import type { AnswerSpeaker, ReaderState } from './createAnswerSpeaker';

/** Reads the answers of the conversation in the store aloud: one by one, or each as it ends. */
export interface AnswerReadAloud
  extends
    AnswerPlaybackController,
    Pick<AnswerSpeaker, 'toggle' | 'play' | 'stop'>,
    Omit<ReaderState, 'key'> {}

const nothing = () => undefined;

const silent: AnswerReadAloud = {
  supported: false,
  enabled: false,
  canPlay: false,
  status: 'idle',
  error: '',
  getAnswerPlayback: () => ({ status: 'idle', hasText: false, canPlay: false }),
  toggleAnswer: nothing,
  prepare: nothing,
  toggle: nothing,
  play: nothing,
  stop: nothing,
};

const silence = { subscribe: () => nothing, getState: nothing };

/**
 * One per chat page, and the same object as long as nothing in it changes. It stays silent unless the page was built
 * with ANSWER_SPEECH_ENABLED=1, and until the reader has loaded: nobody waits for it to ask a question.
 */
export function useAnswerReadAloud(): AnswerReadAloud {
  const [reader, setReader] = useState<AnswerSpeaker | null>(null);
  useEffect(() => {
    if (!document.querySelector('meta[name="orvex-answer-speech"]')) return undefined;
    let isGone = false;
    import('./createAnswerSpeaker')
      .then(({ createAnswerSpeaker }) => isGone || setReader(createAnswerSpeaker()))
      .catch((error: unknown) => console.error('Answers can’t be read aloud', error));
    return () => {
      isGone = true;
    };
  }, []);

  const { subscribe, getState } = reader ?? silence;
  const state = useSyncExternalStore<ReturnType<AnswerSpeaker['getState']> | undefined>(subscribe, getState);
  return useMemo(
    // A new object with every change of the state: the answers draw their buttons again.
    () => (reader && state ? { ...reader, ...state, supported: true } : silent),
    [reader, state],
  );
}
