import { ECHARTS_BLOCK_PATTERN } from '~/app/base/conversation/answerPatterns';
import type { UIState } from '~/chat/engine/protocol/UIState';
import { answerLayout } from '~/chat/render/tree/answerItems';
import { nodeText } from '~/chat/render/tree/nodeText';

/** An answer as one copies it and votes on it. */
export interface AnswerRecord {
  question: string;
  answer: string;
  taskId: string;
  /** The conversation. */
  topicId: string;
}

/** What the reader takes as the answer, without the data of its charts. */
export const answerText = (state: UIState): string =>
  [...answerLayout(state).answerTexts]
    .map(nodeText)
    .join('\n\n')
    .replace(ECHARTS_BLOCK_PATTERN, '')
    .replace(/\n{3,}/g, '\n\n')
    .trim();
