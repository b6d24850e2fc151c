// @vitest-environment jsdom
import { configureStore } from '@reduxjs/toolkit';
import { afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { initTranslations } from '~/i18n/translate';
import { A2AClient } from '../client/A2AClient';
import { a2aActions, createA2ASlice } from '../store/a2aSlice';
import { appActions, createAppSlice } from '../store/appSlice';
import { QuestionStream } from './QuestionStream';
import { errorReply, json, seededScript, stoppedTask, TestAgent, type Trouble } from './testAgent';

const agents = new Map<string, TestAgent>();
/** Requests to all other services, as "path body". */
let services: string[] = [];

/** The answer to the filing of a question. */
let filing = { code: 200 };

/** What the topic service calls a conversation. */
let title = 'Market today';

beforeAll(() => initTranslations('en-US'));

beforeEach(() => {
  services = [];
  vi.useFakeTimers();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  vi.stubGlobal('fetch', async (url: string, init: RequestInit) => {
    const agent = agents.get(url);
    if (agent) return agent.answer(init);
    services.push(`${url.split('/').pop()} ${String(init.body)}`);
    return json(url.endsWith('summarize') ? { data: { title } } : filing);
  });
});

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
  agents.clear();
});

/** A conversation with one question, on the screen. */
function ask(agent: TestAgent, workIdentity?: () => { signal: AbortSignal }) {
  const url = `/agent/${agents.size}`;
  agents.set(url, agent);
  const store = configureStore({
    reducer: { a2a: createA2ASlice(), app: createAppSlice() },
    middleware: (defaults) => defaults({ immutableCheck: false, serializableCheck: false }),
  });
  store.dispatch(a2aActions.setA2AClient(new A2AClient({ url })));
  store.dispatch(a2aActions.appendQAItem({ question: 'How is the market?', loading: true }));
  const read = () => store.getState().a2a.qaList[0];
  const stream = new QuestionStream(store, read(), { workIdentity });
  store.subscribe(() => stream.setItem(read()));
  const leave = stream.connect();
  return { store, stream, read, leave, agent };
}

const script = seededScript(40);
const whole = script.trees[39];

it('gives the same answer and asks once, wherever and however the line fails', async () => {
  const troubles: (Trouble | undefined)[] = [undefined];
  for (let afterEvents = 0; afterEvents <= 40; afterEvents += 1) {
    troubles.push({ kind: 'cut', afterEvents }, { kind: 'close', afterEvents });
    if (afterEvents % 8 === 0) troubles.push({ kind: 'silence', afterEvents });
  }
  // The fake clock slows down with the number of timers that it carries.
  for (let first = 0; first < troubles.length; first += 20) {
    const group = troubles.slice(first, first + 20);
    const questions = group.map((trouble) => ask(new TestAgent(script, trouble)));
    await vi.advanceTimersByTimeAsync(60_000);
    questions.forEach(({ read, agent, store, leave }, index) => {
      const { taskState, uiState, init } = read();
      const { chatLoading } = store.getState().a2a;
      const asked = agent.count('message/stream');
      expect({ trouble: group[index], asked, taskState, init, chatLoading }).toEqual({
        trouble: group[index],
        asked: 1,
        taskState: 'completed',
        init: true,
        chatLoading: false,
      });
      expect(uiState).toEqual(whole);
      leave();
    });
  }
});

const seconds = (count: number) => vi.advanceTimersByTimeAsync(count * 1000);

it.each<[string, Trouble, number]>([
  ['arrived without an answer', { kind: 'mute' }, 1],
  ['never arrived', { kind: 'lost' }, 2],
])('asks again only what %s', async (_name, trouble, sent) => {
  const { read, agent } = ask(new TestAgent(script, trouble));
  await seconds(60);
  expect(read()).toMatchObject({ taskState: 'completed', uiState: whole });
  expect(agent.count('message/stream')).toBe(sent);
});

it('sends nothing that the service refused to file, and asks again as the same question', async () => {
  const agent: TestAgent = new TestAgent(script, { kind: 'lost' });
  filing = { code: 500 };
  const { stream, read } = ask(agent);
  await seconds(5);
  expect([agent.calls.length, stream.getView().connection]).toEqual([0, 'interrupted']);
  filing = { code: 200 };
  stream.askAgain();
  await seconds(60);
  expect(read()).toMatchObject({ taskState: 'completed', uiState: whole });
  const ids = agent.calls.flatMap(({ params }) => params.message?.messageId ?? []);
  expect(ids).toEqual([read().index, read().index]);
});

it('takes the answer up again after the application was left before the first event', async () => {
  const { store, read, agent } = ask(new TestAgent(script, { kind: 'mute' }));
  await seconds(1);
  store.dispatch(appActions.setIsHidden(true));
  expect(store.getState().a2a.chatLoading).toBe(false);
  await seconds(5);
  store.dispatch(appActions.setIsHidden(false));
  await seconds(5);
  expect(read()).toMatchObject({ taskState: 'completed', uiState: whole });
  expect(agent.calls.map(({ method }) => method)).toEqual(['message/stream', 'tasks/resubscribe']);
  expect(services.filter((call) => call.startsWith('tasks '))).toHaveLength(1);
});

it('sends once although components mount twice in development', async () => {
  const { stream, agent, leave } = ask(new TestAgent(script));
  leave();
  stream.connect();
  await seconds(5);
  expect(agent.calls.map(({ method }) => method)).toEqual(['message/stream']);
  expect(services.filter((call) => call.startsWith('tasks '))).toHaveLength(1);
});

it("ends a work agent's answer with its user", async () => {
  const identity = new AbortController();
  const { agent, store, stream } = ask(new TestAgent(script), () => identity);
  await seconds(1);
  identity.abort();
  await seconds(60);
  expect(agent.calls).toHaveLength(1);
  expect(stream.getView()).toMatchObject({ taskState: 'working', loading: false });
  expect(store.getState().a2a.chatLoading).toBe(false);
});

it('pauses while the browser is offline', async () => {
  const onLine = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(true);
  const { stream, read, agent } = ask(new TestAgent(script));
  await seconds(1);
  onLine.mockReturnValue(false);
  window.dispatchEvent(new Event('offline'));
  expect(stream.getView()).toMatchObject({ offline: true, connection: 'interrupted', taskState: 'working' });
  await seconds(60);
  expect(agent.calls).toHaveLength(1);
  onLine.mockReturnValue(true);
  window.dispatchEvent(new Event('online'));
  await seconds(5);
  expect(read()).toMatchObject({ taskState: 'completed', uiState: whole });
  expect(agent.count('message/stream')).toBe(1);
});

it('reconnects ever more slowly, and at once when the user is back', async () => {
  const times: number[] = [];
  const agent = new TestAgent(script, { kind: 'cut', afterEvents: 3 }, ({ method }) => {
    if (method === 'message/stream') return undefined;
    times.push(Date.now());
    return json({}, { status: 500 });
  });
  ask(agent);
  await seconds(120);
  const waits = () => times.slice(1).map((time, index) => Math.floor((time - times[index]) / 1000));
  expect(waits()).toEqual([0, 2, 4, 8, 16, 30, 30]);
  window.dispatchEvent(new Event('focus'));
  await seconds(3);
  expect(waits().slice(-1)).toEqual([2]);
});

it.each<[string, () => Response, object, code?: number]>([
  [
    'a session error',
    () => json({}, { status: 401 }),
    { errorText: 'If the network is abnormal, please try again.', connection: 'interrupted' },
  ],
  ['a refusal', () => errorReply(-32600, 'No'), { errorText: '', connection: 'interrupted' }],
  ['a refusal, when the agent has codes of its own', () => errorReply(-1, 'No'), {}, -2],
])('leaves it to the user to ask again after %s', async (_name, refuse, view, unknownTask) => {
  const agent: TestAgent = new TestAgent(script, undefined, ({ method }) => {
    if (agent.calls.length === 1) return refuse();
    return unknownTask && method === 'tasks/resubscribe' ? errorReply(unknownTask, 'Which task?') : undefined;
  });
  const { stream, read } = ask(agent);
  await seconds(60);
  expect(agent.calls).toHaveLength(1);
  expect(stream.getView()).toMatchObject({ ...view, delivery: 'refused', loading: false });
  stream.askAgain();
  await seconds(5);
  expect(read()).toMatchObject({ taskState: 'completed', uiState: whole });
});

it('takes a whole answer out of the task that keeps it', async () => {
  const artifacts = [{ name: 'UIState', parts: [{ kind: 'data', data: { __ui__: whole } }] }];
  const task = { ...stoppedTask('t', 'completed'), artifacts };
  const { read } = ask(new TestAgent(script, undefined, () => json({ result: task })));
  await seconds(1);
  expect(read()).toMatchObject({ taskState: 'completed', uiState: whole });
});

it('answers with a text when the quota is exhausted', async () => {
  const refuse = () => json({ errorCode: 20012, index: 'FUSE' }, { status: 429 });
  const { read } = ask(new TestAgent(script, undefined, refuse));
  await seconds(1);
  const properties = { text: expect.stringContaining('limit exceeded'), type: 'final' };
  expect(read()).toMatchObject({ taskState: 'completed', uiState: { children: [{ properties }] } });
});

it('keeps the pauses short, though never none, while every connection brings something', async () => {
  const times: number[] = [];
  const cut = { kind: 'close', afterEvents: 3 } as const;
  const agent: TestAgent = new TestAgent(seededScript(200), cut, () => {
    times.push(Date.now());
    agent.disturb(cut);
    return undefined;
  });
  ask(agent);
  await seconds(9);
  const waits = times.slice(1).map((time, index) => Math.floor((time - times[index]) / 1000));
  expect(waits).toEqual([0, 2, 2, 2, 2]);
});

it('asks for a stop again that was wanted while the line was down', async () => {
  const onLine = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(true);
  const agent = new TestAgent(script, undefined, ({ method }) => {
    if (!navigator.onLine) throw new TypeError('Failed to fetch');
    return method === 'tasks/get' ? errorReply(-32000, 'No') : undefined;
  });
  const { read } = ask(agent);
  await seconds(1);
  onLine.mockReturnValue(false);
  window.dispatchEvent(new Event('offline'));
  window.orvexChatAbort?.onAbort();
  await seconds(30);
  expect(read()).toMatchObject({ taskState: 'working', cancelPending: true });
  onLine.mockReturnValue(true);
  window.dispatchEvent(new Event('online'));
  await seconds(1);
  expect(read()).toMatchObject({ taskState: 'canceled', cancelPending: false });
});

const preparing = () => errorReply(-32000, 'Thread is preparing');

it.each<[string, (method: string, count: number, id?: string) => Response | undefined, object, string[]]>([
  [
    'an agent that is still preparing',
    (method, count) => (method === 'tasks/cancel' && count < 6 ? preparing() : undefined),
    { taskState: 'canceled', cancelPending: false },
    Array(6).fill('tasks/cancel'),
  ],
  [
    'a task that had ended by itself',
    (method, _count, id) => {
      if (method === 'tasks/cancel') return errorReply(-32002, 'Task cannot be canceled');
      return method === 'tasks/get' ? json({ result: stoppedTask(id, 'completed') }) : undefined;
    },
    { taskState: 'completed', cancelPending: false },
    ['tasks/cancel', 'tasks/get'],
  ],
  [
    'a task that the service has lost',
    (method) => (method === 'message/stream' ? undefined : errorReply(-32001, 'Task not found')),
    { taskState: 'canceled', cancelPending: false },
    ['tasks/cancel', 'tasks/get'],
  ],
  [
    'an agent that never gets ready',
    (method) => (method === 'tasks/cancel' ? preparing() : undefined),
    { taskState: 'working', cancelPending: true },
    Array(6).fill('tasks/cancel'),
  ],
])('stops %s', async (_name, intercept, expected, calls) => {
  const agent = new TestAgent(script, undefined, ({ method, params }, count) =>
    intercept(method, count, params.id),
  );
  const { read } = ask(agent);
  await seconds(1);
  const shown = agent.calls.length;
  // Impatient users press more than once.
  for (let press = 0; press < 3; press += 1) window.orvexChatAbort?.onAbort();
  await seconds(10);
  expect(read()).toMatchObject({ init: true, ...expected });
  expect(agent.calls.slice(shown).map(({ method }) => method)).toEqual(calls);
  expect(read().uiState.children).not.toHaveLength(0);
  expect(!!window.orvexChatAbort).toBe(read().cancelPending);
});

it.each<[string, () => void]>([
  ['while the agent still prepares the answer', () => undefined],
  ['offline', () => vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)],
])('goes on stopping when its reader leaves %s', async (_name, trouble) => {
  let isReady = false;
  const agent = new TestAgent(script, undefined, ({ method }) =>
    method === 'tasks/cancel' && !isReady ? preparing() : undefined,
  );
  const { store, leave } = ask(agent);
  await seconds(1);
  trouble();
  window.orvexChatAbort?.onAbort();
  await seconds(0.1);
  store.getState().a2a.a2aClient?.cancelAllRequests();
  leave();
  isReady = true;
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(true);
  window.dispatchEvent(new Event('online'));
  await seconds(20);
  const stops = agent.count('tasks/cancel');
  expect(agent.calls[agent.calls.length - 1].method).toBe('tasks/cancel');
  await seconds(60);
  expect(agent.count('tasks/cancel')).toBe(stops);
});

it('stops a question that was never sent without asking anybody', async () => {
  const { read, agent } = ask(new TestAgent(script));
  window.orvexChatAbort?.onAbort();
  await seconds(5);
  expect(agent.calls).toHaveLength(0);
  expect(read()).toMatchObject({ init: true, taskState: 'canceled', cancelPending: false });
});

it.each([
  ['Market today', 'Market today'],
  ['', ''],
])('names the conversation "%s" after its first whole answer', async (given, name) => {
  title = given;
  const { store } = ask(new TestAgent(script, { kind: 'close', afterEvents: 10 }));
  store.dispatch(a2aActions.setContextInfo({ id: 5 }));
  await seconds(10);
  expect(services.filter((call) => call.startsWith('summarize'))).toHaveLength(1);
  expect(services.filter((call) => call.startsWith('rename'))).toHaveLength(name ? 1 : 0);
  expect(store.getState().a2a.contextSummary.summary).toBe(name);
});
