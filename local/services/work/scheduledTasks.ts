/*
 * Runs tasks and alerts when they come due and serves the routes that list, write, start and read
 * them. A timer takes what is due and gives it to run, which asks the agent, adds a record, files
 * the conversation and notifies the user. One contextId ties the record, the conversation and
 * mark-read together. Tasks, alerts and records are shared collections of the task book, changed
 * in place; they are seeded on load and again on reset.
 */
import { noteDeed } from '../../growth/growthBook';
import { beijingText } from '../../meetings/beijingClock';
import { Reply, signedIn, type Call, type Service } from '../../service';
import { singleRun } from '../../tasks/nextRun';
import { withoutTimes } from '../../tasks/readOrder';
import { seedTasks } from '../../tasks/seedTasks';
import {
  addTask,
  alerts,
  clearBook,
  findNextRun,
  records,
  takeCrossed,
  takeDue,
  tasks,
  type Alert,
  type Task,
  type TaskFields,
} from '../../tasks/taskBook';
import { notify } from '../../world';
import { answerAhead, runPrompt } from '../chat/agent';
import { fileRun } from '../chat/chatData';

const LOOK_MS = 250;
const PREVIEW_LENGTH = 80;

const done = (data: unknown = null) => ({ code: 0, success: true, message: 'success', data });
const refuse = (status: number, message: string) =>
  new Reply(status, { code: status, success: false, message });
const fieldsOf = ({ body }: Call) => Object(body) as Record<string, unknown>;

/** Links in answers begin with it; runs begin without a request. */
let origin = 'http://localhost';

/**
 * Tasks carry title and prompt, alerts name and chatPrompt; the property present decides which is
 * read.
 */
const titleOf = (source: Task | Alert) => ('title' in source ? source.title : source.name);
const promptOf = (source: Task | Alert) =>
  withoutTimes('prompt' in source ? source.prompt : source.chatPrompt);

let runs = 0;

function addRecord(
  source: Task | Alert,
  contextId: string,
  { content, at = Date.now(), isRead = false }: { content: string; at?: number; isRead?: boolean },
) {
  // Ids follow from the length, so records may only be appended: the first gets 1000, the sixth
  // 1005.
  const record = {
    id: 1000 + records.length,
    userId: source.userId,
    contextId,
    source: source.id,
    title: titleOf(source),
    content,
    createDate: beijingText(at),
    readFlag: isRead ? (1 as const) : (0 as const),
  };
  records.push(record);
  return record;
}

/** Asks the agent, and tells the user when the answer is there. */
async function run(source: Task | Alert): Promise<void> {
  const contextId = `run-${source.id}-${(runs += 1)}-${Date.now().toString(36)}`;
  // The record is added after the answer is there, so an unfinished run shows up nowhere in the
  // records.
  const task = await runPrompt(promptOf(source), contextId, origin, source.userId);
  // The world has begun anew meanwhile.
  if (task.snapshot().status.state === 'canceled') return;
  const record = addRecord(source, contextId, { content: task.firstWords(PREVIEW_LENGTH) });
  // The answer exists already, so the callback just returns its id; addPastRuns passes one that
  // writes the answer when it is called.
  fileRun(contextId, source.userId, record.createDate, async () => task.id);
  const { id, title, content } = record;
  notify(source.userId, { id, title, text: content, contextId, source: `${source.id}` });
}

/** Runs of earlier days. Their answers are written when somebody opens them. */
function addPastRuns(source: Task | Alert, count: number, { unread = count, hoursApart = 24 } = {}): void {
  // Counts down so that the oldest run is appended first and ids rise with time. With count 3,
  // unread 1 and 24 hours apart, the runs lie 72, 48 and 24 hours back, and just the last is
  // unread.
  for (let back = count; back > 0; back -= 1) {
    const at = Date.now() - back * hoursApart * 3_600_000;
    const contextId = `run-${source.id}-${(runs += 1)}`;
    const prompt = promptOf(source);
    const record = addRecord(source, contextId, { content: prompt, at, isRead: back > unread });
    fileRun(contextId, source.userId, record.createDate, (page) => answerAhead(prompt, contextId, page));
  }
}

// Runs are started without waiting, so a slow answer doesn't hold up the next look. unref keeps
// the timer from holding the process open.
setInterval(() => {
  for (const source of [...takeDue(), ...takeCrossed()]) void run(source);
}, LOOK_MS).unref();

/** What is wrong with the fields of a write; undefined when they will do. */
function faultIn(fields: TaskFields): Reply | undefined {
  try {
    JSON.parse(fields.executeConfig);
  } catch {
    return refuse(400, 'executeConfig is not JSON.');
  }
  if (!fields.prompt) return refuse(400, 'prompt is missing.');
  // Asked of status 1 alone; with another status a task may be saved though it has no next run.
  if (fields.status === 1 && findNextRun(fields) === undefined)
    return refuse(400, 'The task would never run.');
  return undefined;
}

/**
 * A field comes from the body, then from the stored task, then from a default where there is one,
 * so an update may send just what changes. ?? lets '' and 0 through. A new task without
 * executeConfig gets the text 'undefined', which faultIn refuses as not being JSON.
 */
const readTask = (body: Record<string, unknown>, before?: Task): TaskFields => ({
  title: String(body.title ?? before?.title ?? ''),
  prompt: String(body.prompt ?? before?.prompt ?? ''),
  type: Number(body.type ?? before?.type),
  status: Number(body.status ?? before?.status ?? 1),
  executeConfig: String(body.executeConfig ?? before?.executeConfig),
  additionalKwargs: String(body.additionalKwargs ?? before?.additionalKwargs ?? '{}'),
  timezone: String(body.timezone ?? before?.timezone ?? 'Asia/Shanghai'),
  mode: String(body.mode ?? before?.mode ?? 'financial_expert'),
});

function pageOf<Row>(rows: Row[], query: URLSearchParams) {
  const pageNo = Math.max(1, Number(query.get('pageNo')) || 1);
  const pageSize = Number(query.get('pageSize')) || 20;
  // With 45 rows and 20 a page, page 3 is slice(40, 60), which yields 5 rows; 60 < 45 is false, so
  // no page follows.
  const list = rows.slice((pageNo - 1) * pageSize, pageNo * pageSize);
  return { pageNo, pageSize, total: rows.length, hasNextPage: pageNo * pageSize < rows.length, list };
}

function visible({ nextRun: _nextRun, userId: _userId, ...task }: Task) {
  return task;
}

function controlTasks(call: Call) {
  origin = `http://${call.headers.host}`;
  const { id, inSeconds, records: count } = fieldsOf(call);
  const task = tasks.get(Number(id));
  const source = task ?? alerts.get(Number(id));
  if (!source) return refuse(404, `There is no task ${String(id)}; GET /local/tasks lists them.`);
  // 0.1 hours is 6 minutes, so 3 records lie 18, 12 and 6 minutes back, all unread. They are added
  // before the check below and stay even if it refuses.
  if (count !== undefined) addPastRuns(source, Number(count), { hoursApart: 0.1 });
  if (inSeconds !== undefined) {
    if (task?.nextRun === undefined) return refuse(400, 'That task isn’t going to run.');
    task.nextRun = Date.now() + Number(inSeconds) * 1000;
    if (task.type === 1) task.executeConfig = JSON.stringify(singleRun(task.nextRun, task.timezone));
  }
  return new Reply(204);
}

/** What Orvex does by itself: at set times, and when something happens to a security. */
export const service: Service = {
  routes: {
    'GET /api/scheduled/list': signedIn((_, { userid }) =>
      done([...tasks.values()].filter((task) => task.userId === userid && task.status !== 3).map(visible)),
    ),
    'POST /api/scheduled/create': signedIn((call, { userid }) => {
      origin = `http://${call.headers.host}`;
      const fields = readTask(fieldsOf(call));
      const fault = faultIn(fields);
      if (fault) return fault;
      noteDeed(userid, 'schedule.created');
      return done({ id: addTask(userid, fields).id });
    }),
    'POST /api/scheduled/update': signedIn((call, { userid }) => {
      const body = fieldsOf(call);
      const task = tasks.get(Number(body.taskId));
      // Status 3 leaves a task in the map but hides it: the lists skip it, and update and exec
      // answer as if it didn't exist. Another user's task gets the same answer.
      if (task?.userId !== userid || task.status === 3) return refuse(404, 'There is no such task.');
      const fields = readTask(body, task);
      const fault = faultIn(fields);
      if (fault) return fault;
      // Written into the stored object itself, so its id, owner and xxlJobId stay. nextRun is
      // worked out again, or the old time would outlive a changed executeConfig.
      Object.assign(task, fields, { nextRun: findNextRun(fields) });
      return done({ taskId: task.id, status: task.status });
    }),
    // Told the scheduler's number of the task. The answer takes its time.
    'POST /api/scheduled/exec': signedIn((call, { userid }) => {
      const task = [...tasks.values()].find(({ xxlJobId }) => xxlJobId === fieldsOf(call).taskId);
      if (task?.userId !== userid || task.status === 3) return refuse(404, 'There is no such task.');
      void run(task);
      return new Reply(200);
    }),
    'GET /api/scheduled/records': signedIn(({ query }, { userid }) => {
      const source = query.get('source');
      // filter makes a copy, so sorting leaves records in the order in which they were added.
      // Equal dates are told apart by id, the higher first.
      const rows = records
        .filter((record) => record.userId === userid && (!source || `${record.source}` === source))
        .sort((a, b) => b.createDate.localeCompare(a.createDate) || b.id - a.id);
      return done(pageOf(rows, query));
    }),
    'GET /api/scheduled/records/unread-counts': signedIn((_, { userid }) => {
      const counts = new Map<number, number>();
      for (const { userId, source, readFlag } of records)
        if (userId === userid && !readFlag) counts.set(source, (counts.get(source) ?? 0) + 1);
      return done([...counts].map(([source, count]) => ({ source, count })));
    }),
    'POST /api/scheduled/records/mark-read': signedIn((call, { userid }) => {
      const { contextId } = fieldsOf(call);
      for (const record of records)
        if (record.userId === userid && record.contextId === contextId) record.readFlag = 1;
      return done({ contextId });
    }),
    // A bare list.
    'GET /api/alert/list': signedIn((_, { userid }) =>
      [...alerts.values()].flatMap(({ userId, isArmed: _armed, isTold: _told, ...alert }) =>
        userId === userid ? alert : [],
      ),
    ),
    'POST /api/alert/delete': signedIn(({ query }, { userid }) => {
      const alert = alerts.get(Number(query.get('id')));
      if (alert?.userId !== userid) return refuse(404, 'There is no such alert.');
      alerts.delete(alert.id);
      return done();
    }),
    'GET /local/tasks': () =>
      [...tasks.values()]
        .filter(({ status }) => status !== 3)
        .map(({ id, title, nextRun }) => ({
          id,
          title,
          nextRun: nextRun ? new Date(nextRun).toISOString() : null,
        })),
    'POST /local/tasks': controlTasks,
  },
  reset() {
    clearBook();
    seedTasks(addPastRuns);
  },
};

// Stands last because addPastRuns uses runs and other bindings of this module, which can't be read
// before their declarations have run.
seedTasks(addPastRuns);
