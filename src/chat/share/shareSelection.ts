import { questionWords } from '~/chat/engine/conversation/questionWords';
import { parseQuestionSegments } from '~/chat/tags/codec/parseQuestionSegments';

/** A question whose answer can be shared along with it. */
export interface ShareRound {
  taskId: string;
  question: string;
}

export interface ShareSelection {
  /** In the order of the conversation. */
  taskIds: string[];
  /** A task may hold several rounds. */
  count: number;
  /** The first question in plain words. */
  title: string;
}

const TAGS = /<\/?[a-z][^>]*>/gi;

/** Readers of a list see the user's words, not the data that went in front of them. */
function plainQuestion(question: string): string {
  return parseQuestionSegments(questionWords(question))
    .map((segment) => {
      if (segment.type === 'text') return segment.text;
      return segment.type === 'stock' ? segment.stock.name : '';
    })
    .join('')
    .replace(TAGS, '')
    .trim();
}

export function shareSelection(rounds: readonly ShareRound[], chosen: readonly string[]): ShareSelection {
  const wanted = new Set(chosen);
  const selected = rounds.filter(({ taskId }) => taskId && wanted.has(taskId));
  return {
    taskIds: [...new Set(selected.map(({ taskId }) => taskId))],
    count: selected.length,
    title: selected.length ? plainQuestion(selected[0].question) : '',
  };
}
