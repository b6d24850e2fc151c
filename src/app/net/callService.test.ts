// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { textOf } from '~/app/base/records/read';
import { callService } from './callService';
import { requestOther } from './requestLayer';

const fetchMock = vi.fn<typeof fetch>();
const answer = (body: unknown, status = 200) => new Response(JSON.stringify(body), { status });
const host = { session: 's1' };
const sessionIn = (init?: RequestInit) => new Headers(init?.headers).get('zoltsessionid');

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('fetch', fetchMock);
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  fetchMock.mockReset();
  host.session = 's1';
  window.zlobject = {
    shellreq: (command) => {
      if (/refresh/i.test(command)) host.session = 's2';
      return /getuserinfo/.test(command) ? '{}' : host.session;
    },
  };
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  delete window.zlobject;
});

async function outcome(options: Partial<Parameters<typeof callService<unknown>>[0]> = {}) {
  const call = callService({ url: '/api/x', read: (data) => data, ...options }).catch(
    (error: unknown) => error,
  );
  await vi.advanceTimersByTimeAsync(10_000);
  return call;
}

it.each([
  ['an envelope', { code: 0, data: [1] }, [1]],
  ['an envelope without code', { success: true, data: null }, null],
  ['bare data', { total: 3 }, { total: 3 }],
])('unwraps %s', async (_name, body, data) => {
  fetchMock.mockResolvedValue(answer(body));
  expect(await outcome()).toEqual(data);
});

it.each([
  ['a refusal in an envelope', answer({ code: '7', message: 'full' }), { code: 7, message: 'full' }],
  ['success false without a word', answer({ success: false }), { code: 'refused' }],
  ['nothing', answer(null), { code: 'empty' }],
  ['an HTTP error', answer('down', 502), { code: 502, status: 502 }],
  ['an HTTP error with a code', answer({ code: 40901, message: 'taken' }, 409), { code: 40901, status: 409 }],
  ['a dead line', new TypeError('Failed to fetch'), { code: 'offline' }],
  ['a stopped request', new DOMException('', 'AbortError'), { code: 'aborted' }],
])('fails on %s, however it was sent', async (_name, reply, error) => {
  fetchMock.mockImplementation(() =>
    reply instanceof Response ? Promise.resolve(reply.clone()) : Promise.reject(reply),
  );
  for (const call of [{}, { method: 'POST' }, { method: 'POST', send: requestOther }]) {
    expect(await outcome(call)).toMatchObject({ name: 'ServiceError', ...error });
  }
});

it('says so when it can’t read the data', async () => {
  fetchMock.mockResolvedValue(answer({ code: 0, data: 5 }));
  const read = (data: unknown) => (data as string[]).map(textOf);
  expect(await outcome({ read })).toMatchObject({ code: 'unreadable' });
});

it.each([
  ['repeats what only reads', 'GET', undefined, ['s1', 's2'], 'fine'],
  ['repeats a POST that only reads', 'POST', true, ['s1', 's2'], 'fine'],
  ['sends a write once', 'POST', undefined, ['s1'], { code: 10010 }],
])('renews an expired session and %s', async (_name, method, repeats, sessions, result) => {
  fetchMock.mockImplementation(async (_url, init) =>
    answer(sessionIn(init) === 's1' ? { code: 10010 } : { code: 0, data: 'fine' }),
  );
  const got = await outcome({ method, repeats });
  const sent = fetchMock.mock.calls.map(([, init]) => sessionIn(init));
  expect([sent, host.session]).toEqual([sessions, 's2']);
  if (typeof result === 'string') expect(got).toBe(result);
  else expect(got).toMatchObject(result);
});
