import { quoteOf } from '../market/prices';
import { findSecurity } from '../market/securities';
import { beijingText } from '../meetings/beijingClock';
import { nextRun, type Plan } from './nextRun';

/** What pages send to create or change a task. */
export interface TaskFields {
  title: string;
  prompt: string;
  type: number;
  /** 1 active, 2 paused, 3 deleted. */
  status: number;
  executeConfig: string;
  additionalKwargs: string;
  timezone: string;
  mode: string;
}

export interface Task extends TaskFields {
  id: number;
  userId: string;
  /** The scheduler's number, by which a task is run at once. */
  xxlJobId: number;
  nextRun?: number;
}

export interface Condition {
  /** 0 rises to, 1 falls to, 2 and 3 the same within a day by a share; the others only stand in the list. */
  Condition: number;
  Quantity: number;
}

export interface Alert {
  id: number;
  userId: string;
  code: string;
  codeType: string;
  name: string;
  chatPrompt: string;
  conditions: Condition[];
  subscribeIds: number[];
  updateDate: string;
  /** Whether the price has been on the near side of the threshold: only then can it cross it. */
  isArmed: boolean;
  isTold?: boolean;
}

/** One run, with the conversation that holds its answer. */
export interface RunRecord {
  id: number;
  userId: string;
  contextId: string;
  /** Of the task or alert. */
  source: number;
  title: string;
  content: string;
  createDate: string;
  readFlag: 0 | 1;
}

export const SHANGHAI = 'Asia/Shanghai';

export const tasks = new Map<number, Task>();
export const alerts = new Map<number, Alert>();
/** Oldest first. */
export const records: RunRecord[] = [];

/** Tasks and alerts share it, since a record names no kind. */
let lastId = 100;

export function clearBook(): void {
  tasks.clear();
  alerts.clear();
  records.length = 0;
  lastId = 100;
}

function planOf({ type, timezone, executeConfig }: TaskFields): Plan {
  const config = JSON.parse(executeConfig) as Omit<Plan, 'type' | 'timezone'>;
  return { ...config, type, timezone };
}

/** When an active task runs next; undefined for one that never would. */
export function findNextRun(fields: TaskFields): number | undefined {
  return fields.status === 1 ? nextRun(planOf(fields), Date.now()) : undefined;
}

export function addTask(userId: string, fields: TaskFields): Task {
  lastId += 1;
  const task = { ...fields, id: lastId, userId, xxlJobId: 50_000 + lastId, nextRun: findNextRun(fields) };
  tasks.set(task.id, task);
  return task;
}

/** Whether the price is where the alert waits for it. */
function isReached({ code, conditions }: Alert): boolean {
  const security = findSecurity(code);
  if (!security) return false;
  const { close, previousClose } = quoteOf(security);
  const change = close / previousClose - 1;
  return conditions.some(
    ({ Condition, Quantity }) =>
      (Condition === 0 && close >= Quantity) ||
      (Condition === 1 && close <= Quantity) ||
      (Condition === 2 && change >= Quantity) ||
      (Condition === 3 && change <= -Quantity),
  );
}

export function addAlert(
  userId: string,
  fields: Pick<Alert, 'code' | 'name' | 'chatPrompt'> & Partial<Alert>,
): Alert {
  lastId += 1;
  const alert = {
    codeType: '1',
    conditions: [],
    subscribeIds: [],
    updateDate: beijingText(),
    ...fields,
    id: lastId,
    userId,
    isArmed: true,
  };
  alert.isArmed = !isReached(alert);
  alerts.set(alert.id, alert);
  return alert;
}

/** Alerts whose price has crossed the threshold since the last look; each is told of once. */
export function takeCrossed(): Alert[] {
  return [...alerts.values()].filter((alert) => {
    if (alert.isTold) return false;
    const wasArmed = alert.isArmed;
    alert.isArmed = !isReached(alert);
    alert.isTold = wasArmed && !alert.isArmed;
    return alert.isTold;
  });
}

/** Tasks whose time has come; each has its next run afterwards, if there is one. */
export function takeDue(): Task[] {
  const now = Date.now();
  const due = [...tasks.values()].filter((task) => task.nextRun !== undefined && task.nextRun <= now);
  for (const task of due) {
    if (task.type === 1) task.status = 2;
    task.nextRun = findNextRun(task);
  }
  return due;
}
