// @vitest-environment jsdom
import { afterEach, expect, it, vi } from 'vitest';
import { getShareDetail, getShareStatistics, listMyShares } from './creativeShareApi';

afterEach(() => vi.unstubAllGlobals());

/** What a call asked of a service with a fixed answer, and what it made of that. */
async function exchange(answer: object, call: () => Promise<unknown>) {
  const asked: string[] = [];
  vi.stubGlobal('fetch', async (url: string) => {
    asked.push(url.replace('/aggregation/upstream/api/v0/link/creative-market', ''));
    return new Response(JSON.stringify(answer));
  });
  const result = await call().catch((error: Error & { code?: string }) => error.code ?? error.message);
  return { asked, result };
}

const done = (data: unknown) => ({ code: 0, data });
const row = (creativeShareId: unknown) => ({
  creativeId: 7,
  creativeShareId,
  creativeName: 'N',
  sharedAt: 'T',
});
const item = (shareId: string) => ({ id: '7', shareId, name: 'N', sharedAt: 'T' });
const page2 = () => listMyShares({ page: 2, pageSize: 1 });
const page2Url = '/creatives?onlyMyShare=true&current=2&pageSize=1&language=zh';

it.each<[string, object, () => Promise<unknown>, string[], unknown]>([
  [
    'the last of its pages',
    done({ data: [row(3)], pages: 2 }),
    page2,
    [page2Url],
    { items: [item('3')], hasMore: false },
  ],
  [
    'a page of a known number',
    done({ data: [row(3)], total: 3 }),
    page2,
    [page2Url],
    { items: [item('3')], hasMore: true },
  ],
  ['a full page', done({ data: [row(' 3 ')] }), page2, [page2Url], { items: [item('3')], hasMore: true }],
  ['a share without an id', done({ data: [row(12.5)] }), page2, [page2Url], 'SHARE_CONTRACT_MISSING'],
  ['no list', done({ data: {} }), page2, [page2Url], 'Invalid share list'],
  [
    'success as a text',
    { code: '0', data: {} },
    () => getShareStatistics('a/b'),
    ['/shares/a%2Fb/statistics'],
    'unreadable',
  ],
  [
    'a list of statistics',
    done([]),
    () => getShareStatistics('3'),
    ['/shares/3/statistics'],
    'Invalid share statistics',
  ],
  ['no share', done({}), () => getShareDetail('0012'), [], null],
  [
    'a share',
    done({ creativeName: 'N' }),
    () => getShareDetail(' 42 '),
    ['/shares/42?language=zh'],
    { creativeName: 'N' },
  ],
])('reads %s', async (_name, answer, call, asked, result) => {
  expect(await exchange(answer, call)).toEqual({ asked, result });
});
