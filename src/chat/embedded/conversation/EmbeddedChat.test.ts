// @vitest-environment jsdom
import { configureStore } from '@reduxjs/toolkit';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { StreamResult, TaskState } from '~/chat/engine/protocol/StreamEvent';
import { a2aActions, createA2ASlice } from '~/chat/engine/store/a2aSlice';
import { createAppSlice } from '~/chat/engine/store/appSlice';
import { json, seededScript, TestAgent } from '~/chat/engine/stream/testAgent';
import { EmbeddedChat } from './EmbeddedChat';

let agent: TestAgent;
/** Whether the service of the history answers. */
let isSilent = false;

beforeEach(() => {
  vi.useFakeTimers();
  for (const method of ['log', 'warn', 'error'] as const) {
    vi.spyOn(console, method).mockImplementation(() => undefined);
  }
  vi.stubGlobal('fetch', (url: string, init: RequestInit) => {
    if (url.endsWith('/api/a2a')) return Promise.resolve(agent.answer(init));
    if (!isSilent) return Promise.resolve(json({ code: 200, data: { id: 1 } }));
    return new Promise((_resolve, reject) => {
      init.signal?.addEventListener('abort', () => reject(new DOMException('Aborted', 'AbortError')));
    });
  });
});

afterEach(() => {
  isSilent = false;
  vi.useRealTimers();
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

const seconds = (count: number) => vi.advanceTimersByTimeAsync(count * 1000);

function openChat() {
  const store = configureStore({
    reducer: { a2a: createA2ASlice(), app: createAppSlice() },
    middleware: (defaults) => defaults({ immutableCheck: false, serializableCheck: false }),
  });
  const chat = new EmbeddedChat({ store, source: 'market', conversation: null });
  const states = () => chat.view.get().qas.map(({ taskState }) => taskState);
  return { chat, states, store };
}

it('takes no third question when a stopped answer ends while the next one runs', async () => {
  agent = new TestAgent(seededScript(40));
  const { chat, states } = openChat();
  chat.send('一');
  await seconds(0.5);
  chat.stop();
  agent.disturb({ kind: 'silence', afterEvents: 3 });
  expect(chat.send('二')).toBe(true);
  await seconds(5);
  expect(chat.send('三')).toBe(false);
  expect(states()[0]).toBe('canceled');
});

it('lets a question go when the history has been silent for ten seconds', async () => {
  isSilent = true;
  agent = new TestAgent(seededScript(5));
  const { chat, states } = openChat();
  chat.send('一');
  await seconds(9);
  expect(agent.count('message/stream')).toBe(0);
  await seconds(2);
  expect(states()).toEqual(['completed']);
});

it.each<[string, number]>([
  ['close', 0],
  ['cut', 60],
])('has the whole answer after a line that ends in its middle: %s', async (kind, secondsWithoutLine) => {
  const script = seededScript(100);
  agent = new TestAgent(script, { kind: kind as 'close' | 'cut', afterEvents: 10 });
  const { chat } = openChat();
  chat.send('一');
  await seconds(0.2);
  const { answer } = agent;
  if (secondsWithoutLine) agent.answer = () => Promise.reject(new TypeError('Failed to fetch'));
  await seconds(secondsWithoutLine);
  agent.answer = answer;
  await seconds(60);
  expect(chat.view.get().qas).toMatchObject([
    { taskState: 'completed', error: false, uiState: script.trees.at(-1) },
  ]);
  expect(agent.count('message/stream')).toBe(1);
});

it('asks again with the skills and securities of the question', async () => {
  agent = new TestAgent(seededScript(5));
  const { chat, store } = openChat();
  store.dispatch(a2aActions.setSelectedSkills([{ skillId: 's', nameCn: '财报速读' }]));
  store.dispatch(a2aActions.setSelectedSecurities([{ code: '600519.SH', name: '贵州茅台' }]));
  chat.send('贵吗');
  await seconds(5);
  store.dispatch(a2aActions.setSelectedSkills([]));
  chat.askAgain();
  const [first, second] = chat.view.get().qas;
  expect(second).toMatchObject({ question: first.question, words: '贵吗', selectedSkillIds: ['s'] });
  expect(first.question).toBe('{股票：贵州茅台|600519.SH}{技能：财报速读}贵吗');
});

const text: StreamResult = {
  kind: 'artifact-update',
  artifact: { name: 'update', parts: [{ kind: 'text', text: '涨了' }] },
};
const told = (state: TaskState): StreamResult => ({ kind: 'status-update', status: { state }, final: true });

it.each<[string, StreamResult[], string, boolean]>([
  ['an answer', [text], 'completed', false],
  ['nothing', [], 'failed', true],
  ['nothing, though it is done', [told('completed')], 'failed', true],
  ['a question of its own', [text, told('input-required')], 'input-required', false],
  ['half an answer', [text, told('failed')], 'failed', false],
])('ends as the service says after %s', async (_name, events, taskState, error) => {
  const lines = events.map((result) => `data: ${JSON.stringify({ jsonrpc: '2.0', result })}\n\n`);
  const reply = () => new Response(lines.join(''), { headers: { 'Content-Type': 'text/event-stream' } });
  agent = new TestAgent(seededScript(1), undefined, () => reply());
  const { chat } = openChat();
  chat.send('涨了吗？');
  await seconds(60);
  expect(chat.view.get().qas).toMatchObject([{ taskState, error, streaming: false }]);
});
