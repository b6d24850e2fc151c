import { listScheduledTasks, updateScheduledTask } from './scheduledTaskApi';
import { toTaskUpdate } from './scheduledTaskMapping';
import type { ScheduledTask } from './scheduledTaskRecords';

/**
 * Puts changes on a task as it stands at the service now. A write carries the whole task, and what a screen has of it may be
 * days old: the rest was changed elsewhere since. Resolves with what has been written.
 */
export async function changeScheduledTask(
  id: ScheduledTask['id'],
  changesTo: (task: ScheduledTask) => Partial<ScheduledTask>,
): Promise<ScheduledTask> {
  const task = (await listScheduledTasks()).find((one) => String(one.id) === String(id));
  if (!task) throw new Error(`There is no task ${id} any more`);
  const changed = { ...task, ...changesTo(task) };
  await updateScheduledTask(toTaskUpdate(changed));
  return changed;
}
