import { AgentTask } from '../../agent/AgentTask';
import { backTestState } from '../../agent/answers/backTest';
import { claimConversation, isTaskShared, mayReadConversation } from '../../agent/conversationRights';
import { disturb, type Disturbance } from '../../agent/disturbances';
import { balanceOf, book, QUESTION_COST } from '../../agent/ledger';
import { readQuestion, type Question, type QuestionParams } from '../../agent/Question';
import { isScenario, scenarioFor, scenarios, type ScenarioName } from '../../agent/scenarios';
import { noteDeed } from '../../growth/growthBook';
import { EventStream, Reply, signedIn, type Call, type Service } from '../../service';
import { readPhone, type User } from '../../world';
import { readAttachment } from '../files/uploads';

interface Request {
  id?: string;
  method?: string;
  params?: Partial<QuestionParams> & { id?: string; taskQueryParams?: { id: string }[] };
}

interface Controls extends Disturbance {
  /** Answers every question, whatever it says. */
  scenario?: ScenarioName;
  /** How many requests to stop are told that the task isn't ready for it yet. */
  preparing: number;
  /** The beat of all answers: how long after a piece the next one follows. */
  eventGapMs: number;
}

/** Talks for people who advise others; their clients pay nothing. */
const ADVISORS = '4438';

const calm: Controls = { preparing: 0, eventGapMs: 30 };
const tasks = new Map<string, { task: AgentTask; question: Question }>();
let controls = { ...calm };

const reply = (id: string | undefined, body: { result: unknown } | { error: object }) => ({
  jsonrpc: '2.0',
  id: id ?? null,
  ...body,
});
const succeed = (id: string | undefined, result: unknown) => reply(id, { result });
const fail = (id: string | undefined, code: number, message: string) =>
  reply(id, { error: { code, message } });
const refuseStranger = (id: string | undefined) => fail(id, -32003, 'The conversation is someone else’s.');

function takeDisturbance(): Disturbance {
  if (controls.times === 0) return {};
  if (controls.times) controls.times -= 1;
  return controls;
}

function follow(task: AgentTask, id: string | undefined, signal: AbortSignal, disturbance: Disturbance) {
  // Listens from here on, before the task goes on.
  const results = disturb(task.follow(signal), disturbance, signal);
  async function* events() {
    // The reader takes a block only when it holds one data line and ends with an empty one.
    for await (const result of results)
      yield `data: {"jsonrpc":"2.0","id":${JSON.stringify(id ?? null)},"result":${result}}\n\n`;
  }
  return new EventStream(events());
}

function ask({ id, params }: Request, call: Call, user: User, disturbance: Disturbance) {
  const { headers, query, signal } = call;
  const message = params?.message;
  if (!message?.taskId || !message.contextId) return fail(id, -32602, 'The message names no task.');
  if (!claimConversation(message.contextId, user.userid)) return refuseStranger(id);
  // The same question again, as after a lost answer, is no new one.
  const known = tasks.get(message.taskId);
  if (known) return follow(known.task, id, signal, disturbance);

  // Experts beside a screen name no earlier tasks: the conversation itself tells.
  const ownIds = [...tasks].flatMap(([one, { task }]) => (task.contextId === message.contextId ? one : []));
  const earlier = (message.referenceTaskIds ?? ownIds).flatMap((one) => tasks.get(one)?.question ?? []);
  const isPersonal = query.get('businessCode') === ADVISORS;
  const origin = `http://${headers.host}`;
  const question = readQuestion({ ...params, message }, earlier, origin, user.userid);
  for (const file of question.files)
    if (file.text === undefined) void readAttachment(file, user).then((text) => (file.text = text));
  if (!isPersonal) book(user.userid, 'question', -QUESTION_COST, question.text);
  const task = new AgentTask(message.taskId, message.contextId, message);
  tasks.set(task.id, { task, question });
  const answer = follow(task, id, signal, disturbance);
  const { write } = scenarios[controls.scenario ?? scenarioFor(question, isPersonal)];
  void task
    .play(
      (node) => write(question, node),
      () => controls.eventGapMs,
    )
    .then(() => {
      const isCounted = !isPersonal && task.snapshot().status.state === 'completed';
      if (isCounted) noteDeed(user.userid, 'conversation.succeeded');
    });
  return answer;
}

/** Answers what nobody is waiting for, and nobody pays. Gives the task when it has ended. */
async function answerAlone(
  text: string,
  contextId: string,
  origin: string,
  beatMs: () => number,
  { taskId = `task-${contextId}`, userId = '' } = {},
) {
  const message = {
    kind: 'message' as const,
    role: 'user',
    messageId: `${taskId}-question`,
    taskId,
    contextId,
    parts: [{ kind: 'text' as const, text }],
  };
  const question = readQuestion({ message }, [], origin, userId);
  const task = new AgentTask(taskId, contextId, message);
  tasks.set(taskId, { task, question });
  const { write } = scenarios[scenarioFor(question, false)];
  await task.play((node) => write(question, node), beatMs);
  return task;
}

/** An answer that stands ready, as those of shared examples do. Gives its task. */
export const answerAhead = async (
  text: string,
  contextId: string,
  origin: string,
  taskId?: string,
): Promise<string> => (await answerAlone(text, contextId, origin, () => 0, { taskId })).id;

/** At the pace of every other answer. `userId` names whose own records it may tell of. */
export const runPrompt = (
  text: string,
  contextId: string,
  origin: string,
  userId?: string,
): Promise<AgentTask> => answerAlone(text, contextId, origin, () => controls.eventGapMs, { userId });

function cancel(task: AgentTask, id: string | undefined) {
  if (controls.preparing) {
    controls.preparing -= 1;
    return fail(id, -32000, 'Thread is preparing');
  }
  if (!task.isRunning) return fail(id, -32002, 'Task cannot be canceled');
  task.cancel();
  return succeed(id, task.snapshot());
}

/** Shared rounds are read without a session, too. */
function readTogether({ id, params }: Request, user: User | null) {
  const asked = (params?.taskQueryParams ?? []).map((one) => one.id);
  if (!user && !asked.every(isTaskShared)) return new Reply(401, { code: 401, message: 'Sign in first.' });
  const found = asked.flatMap((one) => tasks.get(one)?.task ?? []);
  const mayRead = (task: AgentTask) =>
    isTaskShared(task.id) || (user && mayReadConversation(task.contextId, user.userid));
  return succeed(
    id,
    found.filter(mayRead).map((task) => task.snapshot()),
  );
}

function answerCall(call: Call, user: User) {
  const request = Object(call.body) as Request;
  const { id, method, params } = request;
  const isStream = method === 'message/stream' || method === 'tasks/resubscribe';
  const disturbance = isStream ? takeDisturbance() : {};
  if (disturbance.status) return new Reply(disturbance.status, disturbance.body);
  if (method === 'message/stream') return ask(request, call, user, disturbance);
  if (method === 'queryEditInfo') {
    // The id of a component, which begins as its answer's ids do.
    const [answer] = String(params?.id).split('.');
    const asked = [...tasks.values()].find(({ task }) => task.id.endsWith(answer));
    return succeed(id, { currentState: backTestState(asked?.question.language ?? 'zh') });
  }
  const task = tasks.get(params?.id ?? '')?.task;
  if (!task) return fail(id, -32001, 'Task not found');
  if (!mayReadConversation(task.contextId, user.userid)) return refuseStranger(id);
  if (method === 'tasks/resubscribe') return follow(task, id, call.signal, disturbance);
  if (method === 'tasks/get') return succeed(id, task.snapshot());
  if (method === 'tasks/cancel') return cancel(task, id);
  return fail(id, -32601, 'Method not found');
}

function describe() {
  const list = Object.entries(scenarios).map(([name, scenario]) => ({
    name,
    shows: scenario.shows,
    words: 'words' in scenario ? scenario.words.source : undefined,
  }));
  return { controls, scenarios: list };
}

/** Agents of other addresses answer as this one does. */
export const ofMember = signedIn(answerCall);

export const service: Service = {
  routes: {
    'POST /api/a2a': (call) => {
      const request = Object(call.body) as Request;
      return request.method === 'getBatchTasks' ? readTogether(request, call.user) : ofMember(call);
    },
    'GET /local/agent': describe,
    // What a request leaves out is calm again.
    'POST /local/agent': ({ body }) => {
      const { points, ...wanted } = Object(body) as Partial<Controls> & { points?: number };
      if (wanted.scenario !== undefined && !isScenario(wanted.scenario))
        return new Reply(400, { message: `scenario is one of ${Object.keys(scenarios).join(', ')}` });
      const { userid } = readPhone().user;
      // The balance of whoever is signed in.
      if (points !== undefined) book(userid, 'correction', points - balanceOf(userid), '调整');
      controls = { ...calm, ...wanted };
      return { controls, points: balanceOf(userid) };
    },
  },
  reset() {
    // Answers that are still being written belong to the world before.
    for (const { task } of tasks.values()) if (task.isRunning) task.cancel();
    tasks.clear();
    controls = { ...calm };
  },
};
