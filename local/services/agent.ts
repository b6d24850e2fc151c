import { AgentTask } from '../agent/AgentTask';
import { disturb, type Disturbance } from '../agent/disturbances';
import type { Message } from '../agent/protocol';
import { writeAnswer } from '../agent/writeAnswer';
import { EventStream, Reply, signedIn, type Call, type Service } from '../service';

interface Request {
  id?: string;
  method?: string;
  params?: { id?: string; contextId?: string; message?: Message; taskQueryParams?: { id: string }[] };
}

interface Controls extends Disturbance {
  /** How many requests to stop are told that the task isn't ready for it yet. */
  preparing?: number;
  /** Between two events of an answer. */
  eventGapMs?: number;
}

const calm = { preparing: 0, eventGapMs: 40 };
const tasks = new Map<string, AgentTask>();
let controls: Controls = { ...calm };

const succeed = (id: string | undefined, result: unknown) => ({ jsonrpc: '2.0', id, result });
const fail = (id: string | undefined, code: number, message: string) => ({
  jsonrpc: '2.0',
  id,
  error: { code, message },
});

function takeDisturbance(): Disturbance {
  if (controls.times === 0) return {};
  if (controls.times) controls.times -= 1;
  return controls;
}

function stream(task: AgentTask, id: string | undefined, signal: AbortSignal, disturbance: Disturbance) {
  // Begins to listen now, before the task goes on.
  const results = disturb(task.follow(signal), disturbance, signal);
  async function* events() {
    for await (const result of results) {
      yield `data: {"jsonrpc":"2.0","id":${JSON.stringify(id ?? null)},"result":${result}}\n\n`;
    }
  }
  return new EventStream(events());
}

function ask({ id, params }: Request, signal: AbortSignal, disturbance: Disturbance) {
  const message = params?.message;
  if (!message?.taskId || !message.contextId) return fail(id, -32602, 'The message names no task.');
  const known = tasks.get(message.taskId);
  const task = known ?? new AgentTask(message.taskId, message.contextId, message);
  tasks.set(task.id, task);
  const answer = stream(task, id, signal, disturbance);
  if (!known)
    void task.play(
      (node) => writeAnswer(message, node),
      () => controls.eventGapMs ?? 0,
    );
  return answer;
}

function answerCall({ body, signal }: Call) {
  const request = Object(body) as Request;
  const { id, method, params } = request;
  const isStream = method === 'message/stream' || method === 'tasks/resubscribe';
  const disturbance = isStream ? takeDisturbance() : {};
  if (disturbance.status) return new Reply(disturbance.status, disturbance.body);
  if (method === 'message/stream') return ask(request, signal, disturbance);
  if (method === 'getBatchTasks') {
    const asked = params?.taskQueryParams ?? [];
    return succeed(
      id,
      asked.flatMap((one) => tasks.get(one.id)?.snapshot() ?? []),
    );
  }
  const task = tasks.get(params?.id ?? '');
  if (!task) return fail(id, -32001, 'Task not found');
  switch (method) {
    case 'tasks/resubscribe':
      return stream(task, id, signal, disturbance);
    case 'tasks/get':
      return succeed(id, task.snapshot());
    case 'tasks/cancel':
      if (controls.preparing) {
        controls.preparing -= 1;
        return fail(id, -32000, 'Thread is preparing');
      }
      if (!task.isRunning) return fail(id, -32002, 'Task cannot be canceled');
      task.cancel();
      return succeed(id, task.snapshot());
    default:
      return fail(id, -32601, 'Method not found');
  }
}

export const service: Service = {
  routes: {
    'POST /api/a2a': signedIn(answerCall),
    'GET /local/agent': () => ({ ...controls }),
    'POST /local/agent': ({ body }) => {
      if (typeof body !== 'object' || body === null)
        return new Reply(400, { message: 'Send the controls as JSON.' });
      controls = { ...calm, ...body };
      return controls;
    },
  },
  reset() {
    tasks.clear();
    controls = { ...calm };
  },
};
