import { type ComponentType, useSyncExternalStore } from 'react';
import type { QuestionFacts as EngineQuestionInfo } from '~/chat/engine/conversation/QuestionFacts';
import type { UIState } from '~/chat/engine/protocol/UIState';

/** What an answer's components know about its question. The same object as long as nothing in it changes. */
export type QuestionInfo = Partial<EngineQuestionInfo> & { contextId?: string };

/**
 * The whole answer, read through a reference: it is another tree twenty times a second, and no renderer may be drawn
 * again for that. In a tap's handler read `_state.current`; for what is drawn use `useAnswerPart`.
 */
export interface AnswerStateRef {
  readonly current: UIState;
  subscribe: (listener: () => void) => () => void;
}

/**
 * What every answer component gets beside the properties of its node. It is drawn again when its node, `taskState` or
 * one of the others changes, never because of `_state`.
 */
export interface AnswerRendererProps {
  /** The node's id. */
  id: string;
  _id: string;
  /** State of the question's task. */
  taskState?: string;
  itemTaskState?: string;
  _state: AnswerStateRef;
  _questionInfo: QuestionInfo;
  _chatMode: string;
  /** Somebody else's answer, only to be read. */
  _isShareFlag: boolean;
  _isResubscribe: boolean;
  /** The answer has run before the reader's eyes, whether or not this component was there already. */
  _wasRunning?: boolean;
  /** "task" once the stream has delivered a whole task record. */
  _referenceTaskState: string | null;
  /** Recognised names become links in this text. */
  _nerEligible?: boolean;
}

/**
 * Loads an answer component. Each declares the properties that it reads as the agent promises them; a node that breaks
 * the promise costs no more than its own place in the answer.
 */
type LazyRenderer = () => Promise<ComponentType<never>>;
export type LazyRenderers = Record<string, LazyRenderer>;

const emptyState: UIState = {};
const nothingToWatch = () => () => undefined;

/**
 * Follows one part of the answer. `select` gives something that stays the same while that part does, such as a node:
 * nodes that a flush didn't touch keep their identity.
 */
export function useAnswerPart<Part>(
  answer: AnswerStateRef | undefined,
  select: (state: UIState) => Part,
): Part {
  return useSyncExternalStore(answer?.subscribe ?? nothingToWatch, () =>
    select(answer?.current ?? emptyState),
  );
}
