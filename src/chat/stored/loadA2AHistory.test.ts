// @vitest-environment jsdom
import { afterEach, expect, it, vi } from 'vitest';
import { loadA2AHistory } from './loadA2AHistory';

afterEach(() => vi.unstubAllGlobals());

/** Knows every task but those of these ids, for which it has no answer. */
function serve(...missing: string[]) {
  const ask = vi.fn(async (_url: string, { body }: { body: string }) => {
    const { id } = (JSON.parse(body) as { params: { id: string } }).params;
    if (missing.includes(id)) return new Response('', { status: 500 });
    const parts = [{ kind: 'text', text: `question ${id}` }];
    const result = { id, status: { state: 'completed' }, history: [{ role: 'user', parts }], artifacts: [] };
    return new Response(JSON.stringify({ jsonrpc: '2.0', result }));
  });
  vi.stubGlobal('fetch', ask);
  return ask;
}

const tasks = [8, 9, 10].map((index) => ({ taskId: `${index}`, index }));

it('brings rounds with their places in the whole conversation', async () => {
  serve();
  const items = await loadA2AHistory('C', tasks);
  expect(items?.map(({ question, questionIndex }) => [question, questionIndex])).toEqual([
    ['question 8', 8],
    ['question 9', 9],
    ['question 10', 10],
  ]);
});

it('brings nothing rather than a conversation with a gap', async () => {
  serve('9');
  expect(await loadA2AHistory('C', tasks)).toBeNull();
});

it('asks for nothing where there is nothing', async () => {
  const ask = serve();
  expect([await loadA2AHistory('', tasks), await loadA2AHistory('C', [])]).toEqual([[], []]);
  expect(ask).not.toHaveBeenCalled();
});
