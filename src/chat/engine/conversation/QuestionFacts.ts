import type { QAItem } from './QAItem';

/** What the components of an answer know about its question. */
export interface QuestionFacts {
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
