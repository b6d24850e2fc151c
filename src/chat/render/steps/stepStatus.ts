/** How a step is shown. */
export type StepStatus = 'running' | 'completed' | 'failed';

const COMPLETED = new Set(['completed', 'success', 'succeeded', 'done', 'finish', 'finished']);
const FAILED = new Set(['failed', 'error', 'aborted', 'canceled', 'cancelled', 'rejected']);
/** The agent has stopped and waits for the user: its steps are done. */
const WAITING = new Set([
  'input-required',
  'input_required',
  'requires-action',
  'requires_action',
  'auth-required',
]);

export function outcomeOf(word?: string): StepStatus {
  const status = word?.toLowerCase() ?? '';
  if (FAILED.has(status)) return 'failed';
  return COMPLETED.has(status) ? 'completed' : 'running';
}

/** What becomes of a step that the agent left open: nothing turns on after the question has ended. */
export const leftOpenStatus = (taskState = ''): StepStatus =>
  WAITING.has(taskState.toLowerCase()) ? 'completed' : outcomeOf(taskState);

interface ReportedStep {
  status?: string;
  endTime?: string;
  /** The state of the whole question. */
  itemTaskState?: string;
}

export function toolCallStatus({ status, endTime, itemTaskState }: ReportedStep): StepStatus {
  const reported = outcomeOf(status);
  if (reported !== 'running') return reported;
  return endTime ? 'completed' : leftOpenStatus(itemTaskState);
}

/**
 * For steps whose agents keep to "running", "completed" and "failed": another word stays as it comes and counts as
 * running.
 */
export function agentStepStatus({ status, itemTaskState }: ReportedStep): string {
  if (status === 'completed') return status;
  if (status === 'failed' || status === 'error') return 'failed';
  const end = leftOpenStatus(itemTaskState);
  return end === 'running' ? status || end : end;
}
