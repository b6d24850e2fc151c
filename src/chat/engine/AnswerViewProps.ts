import type { ConnectionState, QAItem } from './QAItem';
import type { TaskState } from './StreamEvent';
import type { UIState } from './UIState';
import type { AnswerEvents } from './useAnswerEvents';

/** What the components of an answer know about its question. */
export interface QuestionInfo {
  question: string;
  questionIndexID: string;
  completedAt?: string;
  taskId: string;
  /** Files of the answer are looked up under this id. */
  itemContextId?: string;
  resourceRepoId?: string;
  dev?: QAItem['dev'];
  chatMode?: string;
  isLastQuestion: boolean;
  selectedSkillIds?: string[];
}

/** What draws an answer is given. The names with an underscore reach every component of the tree. */
export interface AnswerViewProps {
  state: UIState;
  taskState: TaskState | '';
  connectionState: ConnectionState;
  events: AnswerEvents;
  _questionInfo: QuestionInfo;
  _isResubscribe: boolean;
  _chatMode?: string;
  _referenceTaskState?: 'task';
}
