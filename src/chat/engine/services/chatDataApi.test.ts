// @vitest-environment jsdom
import { afterEach, expect, it, vi } from 'vitest';
import {
  deleteChats,
  forkSharedRepo,
  listChatHistory,
  listContextTasks,
  summarizeTopic,
} from './chatDataApi';

afterEach(() => vi.unstubAllGlobals());

/** Runs one call against a service with a fixed answer: what it asked, and what it made of the answer. */
async function exchange(answer: unknown, call: () => Promise<unknown>) {
  const fetchMock = vi.fn(async (_url: string, _init: RequestInit) => new Response(JSON.stringify(answer)));
  vi.stubGlobal('fetch', fetchMock);
  const result = await call();
  const [url, init] = fetchMock.mock.calls[0];
  return { url, body: init.body && JSON.parse(String(init.body)), result };
}

const failure = { code: 500, message: 'Down' };

it.each<[string, unknown, () => Promise<unknown>, object]>([
  [
    'a page of conversations',
    { data: [{ id: 1 }], nextCursor: 7 },
    () => listChatHistory({ favoriteFlag: true, pageNo: 3 }),
    {
      url: '/aggregation/api/a2a-data/history?favoriteFlag=1&cursor=3&limit=20',
      result: { code: 200, data: { list: [{ id: 1 }], nextCursor: 7, hasNextPage: true } },
    },
  ],
  ['a failure of the history', failure, () => listChatHistory(), { result: failure }],
  [
    'a bare list of tasks',
    [{ taskId: 't' }],
    () => listContextTasks({ contextId: 'c', clientUserId: 'abc' }),
    { url: '/aggregation/api/a2a-data/tasks?contextId=c', result: { code: 200, data: [{ taskId: 't' }] } },
  ],
  ['a failure of the tasks', failure, () => listContextTasks({ contextId: 'c' }), { result: failure }],
  ['record ids alone', null, () => deleteChats([1, 2]), { body: { idList: [1, 2], contextId: [] } }],
  [
    'a topic without a title',
    failure,
    () => summarizeTopic({ question: 'q', answer: '', contextId: 'c' }),
    { body: { conversation: 'q', threadId: 'c' }, result: { code: 200, data: { title: '' } } },
  ],
  [
    'an id that looks like a path',
    {},
    () => forkSharedRepo({ shareId: 's', contextId: 'a/../b' }),
    { url: '/api/trellin/repos/a%2F..%2Fb/fork' },
  ],
])('reads %s', async (_name, answer, call, expected) => {
  expect(await exchange(answer, call)).toMatchObject(expected);
});
