import type { AnswerPlayback, AnswerPlaybackController } from '~/chat/engine/answerContexts';

/** Reads the answers of the conversation in the store aloud: one by one, or each as it ends. */
export interface AnswerReadAloud extends AnswerPlaybackController {
  /** Answers are read as they end. */
  enabled: boolean;
  toggle: () => void;
  /** Reads the latest answer. */
  play: () => void;
  stop: () => void;
  status: AnswerPlayback['status'];
  error: string;
  canPlay: boolean;
}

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

/** One per chat page, and the same object as long as nothing in it changes. */
export const useAnswerReadAloud = (): AnswerReadAloud => silent;
