// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { loadFigure } from './loadFigure';

const figure = { data: [{ type: 'bar' }], layout: {} };
/**
 * Answers in order; the last one stays and serves all further requests.
 */
const bodies: string[] = [];
const fetched = vi.fn(async (_url: string) => new Response(bodies.length > 1 ? bodies.shift() : bodies[0]));
/**
 * Goes on across tests, so the test that expects figure_1 must be the first to ask for a file.
 */
let count = 0;
/** Figures stay for minutes: each test has its own. */
const newFile = (ending = 'json') => `project/figure_${(count += 1)}.${ending}`;

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('fetch', fetched);
  vi.clearAllMocks();
  bodies.splice(0, bodies.length, JSON.stringify(figure));
});
afterEach(() => vi.useRealTimers());

const requested = () => fetched.mock.calls.map(([url]) => url);

// The ending becomes json whatever its case, and the query stays. Two calls at once share one
// request; after 299 seconds the figure is still known, after 301 it is fetched again.
it('fetches the data beside a picture once for all, for five minutes', async () => {
  const file = newFile('PNG?v=2');
  await Promise.all([loadFigure(file, 'c'), loadFigure(file, 'c')]);
  vi.advanceTimersByTime(299_000);
  expect(await loadFigure(file, 'c')).toEqual(figure);
  expect(requested()).toEqual([expect.stringMatching(/\/c\/project\/figure_1\.json\?/)]);
  vi.advanceTimersByTime(2_000);
  await loadFigure(file, 'c');
  expect(requested()).toHaveLength(2);
});

// The first request carries redirect=false; after a blank answer the second goes without it.
it('lets the service lead elsewhere when it has nothing itself', async () => {
  bodies.unshift(' \n');
  expect(await loadFigure(newFile(), 'c')).toEqual(figure);
  expect(requested().map((url) => url.includes('redirect=false'))).toEqual([true, false]);
});

// A failed load is dropped from what is kept, so the second call fetches anew. Lost series fail
// with an empty message, which leaves failureText with nothing to tell the reader.
it.each([
  ['an empty file', ' ', 'Chart JSON response is empty'],
  ['a file without a layout', '{"data":[]}', 'Invalid chart data format'],
  ['a file that holds nothing', 'null', 'Invalid chart data format'],
  ['a file of lost series', '{"data":[null],"layout":{}}', /^$/],
])('fails for %s, and asks again the next time', async (_name, body, message) => {
  const file = newFile();
  bodies[0] = body;
  await expect(loadFigure(file, 'c')).rejects.toThrow(message);
  bodies[0] = JSON.stringify(figure);
  expect(await loadFigure(file, 'c')).toEqual(figure);
});
