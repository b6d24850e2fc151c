import { dateLib } from '~/app/base/text/dateLib';
import { emptyScheduledTaskForm, type ScheduledTaskForm } from '../data/scheduledTaskMapping';

/** "skill" runs one of the user's skills, "custom" whatever is written. */
export type TaskCreateType = 'skill' | 'custom';

/** The last one asks when the task runs. */
export const STEP_COUNTS: Record<TaskCreateType, number> = { skill: 4, custom: 3 };

/** Proposes the next full hour, which late in the evening is tomorrow's. */
export function newTask(form: Partial<ScheduledTaskForm> = {}): ScheduledTaskForm {
  const next = dateLib().add(1, 'hour');
  return emptyScheduledTaskForm({ date: next.format('YYYY-MM-DD'), time: next.format('HH:00'), ...form });
}
