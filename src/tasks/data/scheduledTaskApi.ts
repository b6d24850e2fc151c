import { DEFAULT_BUSINESS_CODE } from '~/app/base/conversation/chatConstants';
import { type Fields, isRecord, numberOf, recordOf } from '~/app/base/records/read';
import { normalizeSkillId } from '~/chat/skills/skillRecords';
import type { AlertTask, ScheduledTask, TaskRecord } from './scheduledTaskRecords';
import type { ScheduledTaskBody } from './scheduledTaskMapping';
import { checkTaskReply, readTasks, writeTasks } from './taskRequest';

type Id = number | string;

/** The number of a task, by which the service counts them. */
function checkTaskId(value: unknown): Id {
  const id = normalizeSkillId(value);
  if (!/^[1-9]\d*$/.test(id)) throw new Error('Invalid scheduled task id');
  return typeof value === 'number' ? value : id;
}

function readList(reply: unknown): Fields[] {
  const list = Array.isArray(reply) ? reply : checkTaskReply(reply).data;
  if (!Array.isArray(list) || !list.every(isRecord)) throw new Error('Invalid scheduled task list');
  return list;
}

export async function listScheduledTasks(): Promise<ScheduledTask[]> {
  const tasks = readList(await readTasks('/api/scheduled/list'));
  return tasks.map((task) => ({ ...task, id: checkTaskId(task.id) }));
}

export async function listAlertTasks(): Promise<AlertTask[]> {
  const alerts = readList(await readTasks('/api/alert/list'));
  return alerts.map((alert) => ({ ...alert, id: normalizeSkillId(alert.id) }));
}

interface RecordQuery {
  /** A task or alert; without it the records of all. */
  source?: Id;
  businessCode?: string;
  pageNo?: number;
  pageSize?: number;
}

export interface TaskRecordPage {
  records: TaskRecord[];
  total?: number;
  hasNextPage: boolean;
}

/** Latest first. */
export async function listTaskRecords({
  source = '',
  businessCode = DEFAULT_BUSINESS_CODE,
  pageNo = 1,
  pageSize = 20,
}: RecordQuery = {}): Promise<TaskRecordPage> {
  if (source !== '') normalizeSkillId(source);
  if (![pageNo, pageSize].every((value) => Number.isSafeInteger(value) && value > 0))
    throw new Error('Invalid record pagination');
  const params = { source, businessCode, pageNo, pageSize };
  const { data } = checkTaskReply(await readTasks('/api/scheduled/records', params));
  const page = recordOf(data);
  const records = Array.isArray(data) ? data : (page.list ?? page.items ?? page.records ?? page.data);
  if (!Array.isArray(records) || !records.every(isRecord)) throw new Error('Invalid scheduled task records');
  return {
    records,
    total: numberOf(page.total),
    // A service that doesn't say has more as long as its pages are full.
    hasNextPage: typeof page.hasNextPage === 'boolean' ? page.hasNextPage : records.length === pageSize,
  };
}

/** Resolves with the id of the new task. */
export async function createScheduledTask(body: ScheduledTaskBody): Promise<Id> {
  const reply = await writeTasks('/api/scheduled/create', body);
  if (!isRecord(reply) && typeof reply !== 'boolean') return checkTaskId(reply);
  const { data, id } = checkTaskReply(reply, true);
  return checkTaskId(isRecord(data) ? (data.id ?? data.taskId) : (data ?? id));
}

export async function updateScheduledTask(body: ScheduledTaskBody & { taskId: Id }): Promise<void> {
  const reply = await writeTasks('/api/scheduled/update', body);
  if (reply === true) return;
  const written = recordOf(checkTaskReply(reply, true).data);
  const id = written.taskId ?? written.id ?? body.taskId;
  if (String(id) !== String(body.taskId)) throw new Error('Scheduled confirmation id mismatch');
  if (written.status !== undefined && body.status !== undefined && written.status !== body.status)
    throw new Error('Scheduled confirmation status mismatch');
}

/** The service takes the scheduler's number here. The run goes on after the reply. */
export async function runScheduledTaskNow(xxlJobId: Id): Promise<void> {
  const taskId = Number(checkTaskId(xxlJobId));
  const reply = await writeTasks('/api/scheduled/exec', { taskId }, true);
  if (reply !== true) checkTaskReply(reply, true);
}

export async function deleteAlertTask(alertId: Id): Promise<void> {
  const id = encodeURIComponent(normalizeSkillId(alertId));
  const reply = await writeTasks(`/api/alert/delete?id=${id}`, {});
  if (reply !== true) checkTaskReply(reply, true);
}
