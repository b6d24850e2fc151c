import { leftOpenStatus, outcomeOf, type StepStatus } from '../stepStatus';

/** One task of a research plan. */
export interface ResearchTask {
  id?: string;
  title?: string;
  description?: string;
  status?: string;
}

export type ResearchStatus = StepStatus | 'pending';

const RUNNING = new Set(['running', 'in_progress', 'inprogress', 'processing', 'doing']);

export function researchStatus({ status }: ResearchTask, taskState?: string): ResearchStatus {
  if (outcomeOf(status) === 'completed') return 'completed';
  return RUNNING.has(status?.toLowerCase() ?? '') ? leftOpenStatus(taskState) : 'pending';
}

/** The card counts only the plan's own words; the list also understands those of other agents. */
export function countResearchTasks(tasks: ResearchTask[], taskState?: string) {
  const counts = { completed: 0, running: 0, pending: 0 };
  for (const { status } of tasks) {
    const word = status?.toLowerCase();
    const shown = word === 'running' ? leftOpenStatus(taskState) : word;
    counts[shown === 'completed' || shown === 'running' ? shown : 'pending'] += 1;
  }
  return counts;
}
