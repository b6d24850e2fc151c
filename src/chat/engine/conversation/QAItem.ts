import type { ModelTiers } from '~/app/base/conversation/modelTiers';
import type { ExpertMeta } from '../protocol/AgentDescriptor';
import type { AttachmentRecord, ChatAttachment, QuestionFileRef } from './ChatAttachment';
import type { TaskState } from '../protocol/StreamEvent';
import { isTaskActive } from '../protocol/taskStates';
import type { UIState } from '../protocol/UIState';

/** A skill as the composer and the questions carry it. */
export interface SelectedSkill {
  skillId: string;
  nameCn?: string;
  nameEn?: string;
  descriptionCn?: string;
  descriptionEn?: string;
}

/**
 * How far a question has come. Once it was sent, later runs resume its task and send it again only when the service
 * doesn't know the task: nobody pays twice for one question.
 * "refused": the service answered with an error before anything else.
 */
export type Delivery = 'sent' | 'refused' | 'answered';

/** One question and its answer. */
export interface QAItem {
  /** Key of `updateQAByIndex`. */
  index: string;
  /** Position in the conversation, from 1. */
  questionIndex: number;
  question: string;
  taskId: string;
  taskState: TaskState | '';
  uiState: UIState;
  loading: boolean;
  /** The answer is final, or at least written back. */
  init: boolean;
  isSaved?: boolean;
  /** Somebody else has asked, and shared it: a skill that the answer has made is his. */
  isAdded?: boolean;
  delivery?: Delivery;
  /** Milliseconds, or the service's date text. */
  createTime: number | string;
  /** ISO date and time at which the task ended. */
  completedAt?: string;
  /** A stop was asked for and is not confirmed yet. */
  cancelPending?: boolean;
  dev?: { shareShowAnswerLinks?: boolean };
  /** The conversation that the item belongs to. */
  itemContextId?: string;
  chatId?: string;
  fileIds?: QuestionFileRef[];
  file?: AttachmentRecord | null;
  files?: ChatAttachment[];
  chatMode?: string;
  questionType?: string;
  switchMode?: string;
  modelTiers?: ModelTiers | null;
  selectedSkillIds?: string[];
  selectedSkillMetas?: SelectedSkill[];
  activeSubAgent?: string | null;
  selectedExpertMeta?: ExpertMeta | null;
  messageType?: string;
  /** The question is asked again. */
  retry?: boolean;
  /** Work agents keep their files in a repository of their own. */
  resourceRepoId?: string;
  replyId?: string;
  /** The first question of a conversation that creates a skill says so. */
  sessionMode?: 'CREATE_SKILL';
  /** The advisor no longer answers: a local reply stands in for the agent's. */
  consultationDenied?: boolean;
  replyRevealStartedAt?: number;
}

/** An answer is still to come: the task runs, or the question was sent and nothing has been heard of it. */
export const isAnswerAwaited = ({ taskState, delivery }: Pick<QAItem, 'taskState' | 'delivery'>): boolean =>
  isTaskActive(taskState) || (!taskState && delivery === 'sent');

/** The state of the stream of one question. */
export type ConnectionState = 'idle' | 'connecting' | 'streaming' | 'ended' | 'interrupted';
