import { useMemo, useState, useSyncExternalStore } from 'react';
import type { AnswerPlaybackController } from '~/chat/engine/answerContexts';
import { createAnswerReader } from './createAnswerReader';
import { findAudioContext } from './createSpeechPlayer';

/** Reads the answers of the conversation in the store aloud: one by one, or each as it ends. */
export interface AnswerReadAloud extends AnswerPlaybackController {
  /** Answers are read as they end. */
  enabled: boolean;
  toggle: () => void;
  stop: () => void;
}

const nothing = () => undefined;

const silent: AnswerReadAloud = {
  supported: false,
  enabled: false,
  getAnswerPlayback: () => ({ status: 'idle', hasText: false, canPlay: false }),
  toggleAnswer: nothing,
  prepare: nothing,
  toggle: nothing,
  stop: nothing,
};

function useReader(): AnswerReadAloud {
  const [reader] = useState(createAnswerReader);
  const state = useSyncExternalStore(reader.subscribe, reader.getState);
  return useMemo(
    // A new object with every change of the state: the answers draw their buttons again.
    () => (findAudioContext() ? { ...reader, supported: true, enabled: state.enabled } : silent),
    [reader, state],
  );
}

/**
 * One per chat page, and the same object as long as nothing in it changes. A build has it only when
 * ANSWER_SPEECH_ENABLED=1 was set for it.
 */
export const useAnswerReadAloud: () => AnswerReadAloud =
  process.env.ANSWER_SPEECH_ENABLED === '1' ? useReader : () => silent;
