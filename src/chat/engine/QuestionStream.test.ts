// @vitest-environment jsdom
import { configureStore } from '@reduxjs/toolkit';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { A2AClient } from './A2AClient';
import { a2aActions, createA2ASlice } from './a2aSlice';
import { createAppSlice } from './appSlice';
import type { QAItem } from './QAItem';
import { QuestionStream } from './QuestionStream';
import { seededScript, TestAgent, type Trouble } from './testAgent';

const agents = new Map<string, TestAgent>();

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  vi.stubGlobal('fetch', async (url: string, init: RequestInit) => {
    const agent = agents.get(url);
    return agent ? agent.answer(init) : new Response(JSON.stringify({ code: 200, data: {} }));
  });
});

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
  agents.clear();
});

/** A conversation with one question, on the screen. */
function ask(agent: TestAgent, item: Partial<QAItem> = {}) {
  const url = `/agent/${agents.size}`;
  agents.set(url, agent);
  const store = configureStore({
    reducer: { a2a: createA2ASlice(), app: createAppSlice() },
    middleware: (defaults) => defaults({ immutableCheck: false, serializableCheck: false }),
  });
  store.dispatch(a2aActions.setA2AClient(new A2AClient({ url })));
  store.dispatch(a2aActions.appendQAItem({ question: 'How is the market?', loading: true, ...item }));
  const read = () => store.getState().a2a.qaList[0];
  const stream = new QuestionStream(store, read());
  store.subscribe(() => stream.setItem(read()));
  const leave = stream.connect();
  return { store, stream, read, leave, agent };
}

it('gives the same answer and asks once, wherever and however the line fails', async () => {
  const script = seededScript(200);
  const troubles: (Trouble | undefined)[] = [undefined];
  for (let afterEvents = 0; afterEvents <= 200; afterEvents += 1) {
    troubles.push({ kind: 'cut', afterEvents }, { kind: 'close', afterEvents });
    if (afterEvents % 40 === 0) troubles.push({ kind: 'silence', afterEvents });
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
      expect(uiState).toEqual(script.trees[199]);
      leave();
    });
  }
}, 30_000);
