// @vitest-environment jsdom
import { afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { createAgentClient } from '~/chat/engine/client/createAgentClient';
import { appStore } from '~/chat/engine/store/store';
import { initTranslations } from '~/i18n/translate';
import { loadConversation } from './loadConversation';

/** By task id; a task that isn't there fails. */
let answerTask: (id: string) => Promise<object | undefined>;
let errorCode = 1;
let running = 0;
let mostAtATime = 0;

const reply = (body: unknown) => new Response(JSON.stringify(body));
const snapshot = (id: string) => ({
  id,
  status: { state: 'completed' },
  history: [{ role: 'user', parts: [{ kind: 'text', text: id }] }],
});
const read = () => appStore.getState().a2a;
const questions = () => read().qaList.map(({ question }) => question);

beforeAll(() => initTranslations('zh-CN'));
beforeEach(() => {
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  mostAtATime = 0;
  errorCode = 1;
  answerTask = async (id) => snapshot(id);
  appStore.dispatch(a2aActions.setA2AClient(createAgentClient()));
  vi.stubGlobal('fetch', async (url: string, { body }: RequestInit) => {
    const contextId = new URL(url, 'http://x').searchParams.get('contextId');
    if (contextId)
      return reply(Array.from({ length: 30 }, (_, place) => ({ taskId: `${contextId}${place}` })));
    const { id, params } = JSON.parse(String(body)) as { id: string; params: { id: string } };
    running += 1;
    mostAtATime = Math.max(mostAtATime, running);
    const result = await answerTask(params.id);
    running -= 1;
    return reply({
      jsonrpc: '2.0',
      id,
      ...(result ? { result } : { error: { code: errorCode, message: 'gone' } }),
    });
  });
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

it('reads eight tasks at a time and shows them in their order', async () => {
  answerTask = async (id) => {
    await new Promise((resolve) => setTimeout(resolve, id.length % 3));
    return snapshot(id);
  };
  expect(await loadConversation('A')).toMatchObject({ success: true });
  expect(mostAtATime).toBe(8);
  expect(questions()).toEqual(Array.from({ length: 30 }, (_, place) => `A${place}`));
  expect(read()).toMatchObject({ contextId: 'A', chatLoading: false });
});

it('leaves the list to the conversation that was asked for last', async () => {
  let goOn: () => void = () => undefined;
  const waiting = new Promise<void>((resolve) => (goOn = resolve));
  answerTask = async (id) => {
    if (id.startsWith('A')) await waiting;
    return snapshot(id);
  };
  const first = loadConversation('A');
  await loadConversation('B');
  goOn();
  expect(await first).toMatchObject({ success: false, reason: 'stale-request' });
  expect([read().contextId, questions()[0]]).toEqual(['B', 'B0']);
});

it.each([
  ['takes a new id for the next question', false],
  ['keeps the only conversation that a work agent has', true],
])('%s when a task can’t be read', async (_name, workAgent) => {
  answerTask = async (id) => (id === 'A7' ? undefined : snapshot(id));
  expect(await loadConversation('A', { workAgent })).toMatchObject({ success: false, contextId: 'A' });
  expect(read()).toMatchObject({ qaList: [], chatLoading: false });
  expect(read().contextId === 'A').toBe(workAgent);
});

it('leaves out a question that never reached the agent', async () => {
  errorCode = -32001;
  answerTask = async (id) => (id === 'A7' ? undefined : snapshot(id));
  expect(await loadConversation('A')).toMatchObject({ success: true });
  expect([questions().length, questions().includes('A7')]).toEqual([29, false]);
});
