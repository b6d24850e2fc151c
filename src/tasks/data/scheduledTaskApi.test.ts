// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { markTaskRecordRead } from './markTaskRecordRead';
import {
  createScheduledTask,
  deleteAlertTask,
  listAlertTasks,
  listScheduledTasks,
  listTaskRecords,
  runScheduledTaskNow,
  updateScheduledTask,
} from './scheduledTaskApi';

const fetchMock = vi.fn<typeof fetch>();
const host = { user: 'me', session: 's1' };
const answer = (body: unknown, status = 200) =>
  fetchMock.mockImplementation(async () => new Response(JSON.stringify(body), { status }));
const sent = () => fetchMock.mock.calls.map(([url, init]) => [String(url), init?.body]);

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('fetch', fetchMock.mockReset());
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
  Object.assign(host, { user: 'me', session: 's1' });
  window.zlobject = {
    shellreq: (command) => {
      if (/refresh/i.test(command)) host.session = 's2';
      return /getuserinfo/.test(command) ? JSON.stringify({ loginname: host.user }) : host.session;
    },
  };
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  delete window.zlobject;
});

const body = { title: 't', taskId: 42, status: 2 };
const update = () => updateScheduledTask(body);
const create = () => createScheduledTask({ title: 't' });
const markRead = () => markTaskRecordRead({ source: 1, contextId: 7 });
const run = () => runScheduledTaskNow('9');

it.each<[string, () => Promise<unknown>, unknown, unknown]>([
  ['a new id by itself', create, 105, 105],
  ['a new id in its data', create, { code: 0, data: { taskId: '8' } }, '8'],
  ['an echo of the id as text', update, { code: 0, data: { taskId: '42' } }, undefined],
  ['a plain yes', run, true, undefined],
  ['success alone', () => deleteAlertTask('A 17'), { success: true }, undefined],
  ['tasks in an envelope', listScheduledTasks, { code: '200', data: [{ id: '3' }] }, [{ id: '3' }]],
  ['a bare list of alerts', listAlertTasks, [{ id: 'A-17' }], [{ id: 'A-17' }]],
  [
    'records by another name',
    listTaskRecords,
    { code: 200, data: { items: [{ id: 1 }], total: 31 } },
    { records: [{ id: 1 }], total: 31, hasNextPage: false },
  ],
])('accepts %s', async (_name, call, reply, result) => {
  answer(reply);
  expect(await call()).toEqual(result);
});

it.each<[string, () => Promise<unknown>, unknown]>([
  ['Scheduled task write not confirmed', update, {}],
  ['Scheduled task request failed', update, { code: 1, success: true }],
  ['Scheduled task request failed', listScheduledTasks, { code: 0, data: { code: 500 } }],
  ['Scheduled confirmation id mismatch', update, { code: 0, data: { id: 41 } }],
  ['Scheduled confirmation status mismatch', update, { code: 0, data: { status: '2' } }],
  ['Invalid scheduled task id', create, { code: 0, data: { taskId: '0' } }],
  ['Invalid scheduled task id', listScheduledTasks, [{ id: 1 }, { id: '012' }]],
  ['Invalid scheduled task records', listTaskRecords, { code: 0, data: { list: [1] } }],
  ['Read confirmation context mismatch', markRead, { code: 0, data: { contextId: 7 } }],
])('fails with "%s"', async (message, call, reply) => {
  answer(reply);
  await expect(call()).rejects.toThrow(message);
});

it.each<[string, () => Promise<unknown>]>([
  ['a page before the first', () => listTaskRecords({ pageNo: 0 })],
  ['half a record', () => listTaskRecords({ pageSize: 2.5 })],
  ['a path in place of an id', () => deleteAlertTask('../x')],
])('sends nothing for %s', async (_name, call) => {
  await expect(call()).rejects.toThrow();
  expect(sent()).toEqual([]);
});

it('keeps an answer from whoever signs in meanwhile', async () => {
  answer([]);
  const list = listScheduledTasks();
  host.user = 'you';
  await expect(list).rejects.toMatchObject({ name: 'AbortError', message: 'Retired scheduled task scope' });
});

it('renews a session that has run out without writing twice, so that the next try works', async () => {
  answer({ code: 10010 }, 401);
  const failed = expect(create()).rejects.toMatchObject({ statusCode: 401 });
  await vi.advanceTimersByTimeAsync(5000);
  await failed;
  expect(sent()).toHaveLength(1);
  expect(host.session).toBe('s2');
});
