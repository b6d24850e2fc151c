// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { type HistoryPlace, loadHistoryBatch } from './loadHistoryBatch';

/** How many conversations each page holds, with what the service calls the next one, or that it refuses. */
type Pages = Record<string, number | [count: number, nextCursor: string] | 'busy'>;

let asked: string[];

function serve(pages: Pages) {
  asked = [];
  vi.stubGlobal('fetch', async (url: string) => {
    const query = new URL(url, 'http://x').searchParams;
    const name = `${query.get('favoriteFlag') === '1' ? 'favourites' : 'others'} ${query.get('cursor')}`;
    asked.push(name);
    const known = pages[name] ?? 0;
    const [page, nextCursor] = Array.isArray(known) ? known : [known];
    const body =
      page === 'busy'
        ? { code: 500 }
        : {
            nextCursor,
            data: Array.from({ length: page }, (_, place) => ({ contextId: `${name} ${place}` })),
          };
    return new Response(JSON.stringify(body));
  });
}

const { signal } = new AbortController();
const load = async (from?: HistoryPlace) => {
  const outcome = loadHistoryBatch(from, { signal }).then(
    ({ items, next }) => [items.length, next],
    () => 'failed',
  );
  await vi.runAllTimersAsync();
  return outcome;
};

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const others = (pageNo: number) => ({ favoriteFlag: false, pageNo });

it.each<[string, Pages, HistoryPlace | undefined, string[], unknown]>([
  [
    'favourites and the first others',
    { 'favourites 1': 5, 'others 1': 20 },
    undefined,
    ['favourites 1', 'others 1'],
    [25, others(2)],
  ],
  [
    'a page of favourites alone',
    { 'favourites 1': 20 },
    undefined,
    ['favourites 1'],
    [20, { favoriteFlag: true, pageNo: 2 }],
  ],
  [
    'pages by the names that the service gives them',
    { 'favourites 1': [12, 'k7'], 'favourites k7': [12, 'q2'] },
    undefined,
    ['favourites 1', 'favourites k7'],
    [24, { favoriteFlag: true, pageNo: 3, cursors: ['k7', 'q2'] }],
  ],
  ['the end', { 'others 3': 4 }, others(3), ['others 3'], [4, undefined]],
  ['nothing at all', {}, undefined, ['favourites 1', 'others 1'], [0, undefined]],
  [
    'what came before a failure, when others stand above it',
    { 'favourites 2': 3, 'others 1': 'busy' },
    { favoriteFlag: true, pageNo: 2 },
    ['favourites 2', ...Array<string>(4).fill('others 1')],
    [3, others(1)],
  ],
  [
    'no half of a beginning',
    { 'favourites 1': 3, 'others 1': 'busy' },
    undefined,
    ['favourites 1', ...Array<string>(4).fill('others 1')],
    'failed',
  ],
])('brings %s', async (_name, pages, from, requests, outcome) => {
  serve(pages);
  expect(await load(from)).toEqual(outcome);
  expect(asked).toEqual(requests);
});
