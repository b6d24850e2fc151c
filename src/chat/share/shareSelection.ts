import { questionTitle } from '~/chat/engine/conversation/questionTitle';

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

export function shareSelection(rounds: readonly ShareRound[], chosen: readonly string[]): ShareSelection {
  const wanted = new Set(chosen);
  const selected = rounds.filter(({ taskId }) => taskId && wanted.has(taskId));
  return {
    taskIds: [...new Set(selected.map(({ taskId }) => taskId))],
    count: selected.length,
    title: selected.length ? questionTitle(selected[0].question).replace(TAGS, '').trim() : '',
  };
}
