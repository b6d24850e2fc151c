import type { AnswerStateRef, QuestionInfo } from '~/chat/render/tree/AnswerRenderer';

/**
 * What the sheet of a citation gets to know of the answer. It finds the answers of the chat itself; other chats keep
 * theirs to themselves.
 */
export const citedAnswer = (
  { question, questionIndexID: index, itemContextId, contextId }: QuestionInfo,
  answer: AnswerStateRef | undefined,
) => ({
  question,
  index,
  itemContextId: itemContextId || contextId || '',
  uiState: {
    children: answer?.current.children?.filter((node) => node.componentName === 'A2A.AnswerLinks'),
  },
});
