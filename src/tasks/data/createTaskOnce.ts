import { createOnce } from '~/app/net/createOnce';
import { createScheduledTask, listScheduledTasks } from './scheduledTaskApi';
import { parseJsonField, type ScheduledTaskBody } from './scheduledTaskMapping';
import type { ScheduledTask } from './scheduledTaskRecords';

const signatureOf = ({ title, prompt, type, status, executeConfig }: ScheduledTaskBody | ScheduledTask) =>
  JSON.stringify([title, prompt, Number(type), status, Object.entries(parseJsonField(executeConfig)).sort()]);

/** Makes a task; there twice, it would run twice. Resolves with its id. */
export function createTaskOnce(body: ScheduledTaskBody): Promise<number | string> {
  const signature = signatureOf(body);
  const find = async () => (await listScheduledTasks()).find((task) => signatureOf(task) === signature)?.id;
  return createOnce(['task', signature], find, () => createScheduledTask(body));
}
