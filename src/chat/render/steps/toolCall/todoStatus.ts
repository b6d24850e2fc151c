/**
 * Maps the status words that agents write to the three statuses a plan can show.
 */
export type TodoStatus = 'pending' | 'in_progress' | 'completed';

/** Agents write their plans in words of their own, in either language. */
const WORDS: Record<TodoStatus, string[]> = {
  completed: ['completed', 'done', 'success', 'succeeded', 'finish', 'finished', '已完成', '完成'],
  in_progress: ['in_progress', 'inprogress', 'running', 'processing', 'doing', '执行中', '进行中'],
  pending: ['pending', 'waiting', 'queued', 'todo', '等待中', '待执行'],
};

/**
 * Turns the lists round, from word to status, so a lookup takes one step.
 */
const STATUS_OF = new Map(
  (Object.keys(WORDS) as TodoStatus[]).flatMap((status) =>
    WORDS[status].map((word) => [word, status] as const),
  ),
);

/**
 * 'In  Progress' becomes 'in_progress' and is found; unknown words and values that aren't strings
 * count as pending.
 */
export const normalizeTodoStatus = (written: unknown): TodoStatus =>
  (typeof written === 'string' && STATUS_OF.get(written.trim().toLowerCase().replace(/\s+/g, '_'))) ||
  'pending';
