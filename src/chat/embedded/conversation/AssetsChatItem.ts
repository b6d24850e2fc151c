import type { SelectedSkill } from '~/chat/engine/conversation/QAItem';
import type { UIState } from '~/chat/engine/protocol/UIState';

/** A question to an expert beside a screen, and its answer. */
export interface AssetsChatItem {
  /** As it was sent, with what stands before the user's own words. */
  question: string;
  /** The user's own words. Conversations kept by older versions lack them. */
  words?: string;
  /** The text gathered so far. */
  answer: string;
  streaming: boolean;
  error: boolean;
  taskId: string;
  contextId: string;
  /** From 1. */
  questionIndex: number;
  uiState: UIState;
  taskState: string;
  selectedSkillIds: string[];
  selectedSkills: SelectedSkill[];
}

/** A conversation with the id of its record in the history. */
export interface EmbeddedConversation {
  contextId: string;
  recordId?: number | string;
  qas: AssetsChatItem[];
}
