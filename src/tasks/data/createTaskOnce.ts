import { createScheduledTask, listScheduledTasks } from './scheduledTaskApi';
import { parseJsonField, type ScheduledTaskBody } from './scheduledTaskMapping';
import type { ScheduledTask } from './scheduledTaskRecords';

const signatureOf = ({ title, prompt, type, status, executeConfig }: ScheduledTaskBody | ScheduledTask) =>
  JSON.stringify([title, prompt, Number(type), status, Object.entries(parseJsonField(executeConfig)).sort()]);

/** The task whose making has failed last. Only its answer may have been lost: made again, it would run twice. */
let failed = '';

/** Makes a task; one that a failed try has made all the same isn't made again. */
export async function createTaskOnce(body: ScheduledTaskBody): Promise<void> {
  const signature = signatureOf(body);
  const isThere =
    signature === failed && (await listScheduledTasks()).some((task) => signatureOf(task) === signature);
  failed = signature;
  if (!isThere) await createScheduledTask(body);
  failed = '';
}
