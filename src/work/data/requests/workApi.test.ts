// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { initTranslations } from '~/i18n/translate';
import { resetWorkIdentity } from './workIdentity';
import { workApi } from './workApi';

initTranslations('zh-CN');

const fetchMock = vi.fn<typeof fetch>();
const host = { session: 's1' };
const answers = (...replies: [status: number, body: string][]) => {
  for (const [status, body] of replies)
    fetchMock.mockImplementationOnce(async () => new Response(body, { status }));
};

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('fetch', fetchMock.mockReset());
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
  host.session = 's1';
  window.zlobject = {
    shellreq: (command) => {
      if (/refresh/i.test(command)) host.session += '+';
      return /getuserinfo/.test(command) ? JSON.stringify({ loginname: 'me' }) : host.session;
    },
  };
  // The page has known its user for long.
  window.dispatchEvent(new Event('orvex:session-refreshed'));
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  delete window.zlobject;
});

async function outcome(call: Promise<unknown>) {
  const settled = call.then(
    (value) => ({ value }),
    ({ message, status, code }: { message: string; status?: number; code?: unknown }) => ({
      message,
      status,
      code,
    }),
  );
  await vi.runAllTimersAsync();
  return settled;
}

it.each([
  ['a missing project', 404, '{"detail":"Not Found"}', 'Not Found', undefined],
  ['a refusal with a code', 403, '{"detail":{"code":"closed","message":"没有权限"}}', '没有权限', 'closed'],
  ['a broken service', 500, '<html>', '请求失败 (500)', undefined],
])('says what is wrong with %s', async (_name, status, body, message, code) => {
  answers([status, body]);
  expect(await outcome(workApi.project('a/b'))).toEqual({ message, status, code });
  expect(fetchMock.mock.calls[0][0]).toBe('/aggregation/api/v1/projects/a%2Fb');
});

it('takes no refusal for data or for a change that was made', async () => {
  answers([200, '{"success":false,"code":500,"message":"系统繁忙"}']);
  expect(await outcome(workApi.pinChat('c'))).toMatchObject({ message: '系统繁忙', status: 500 });
});

it('reads numbers written as text, and texts written as numbers', async () => {
  answers([200, '{"items":[{"id":7,"task_title":{},"created_at":1760000000,"name":" a "}],"total":"6"}']);
  expect(await outcome(workApi.activities('p'))).toEqual({
    value: { items: [{ id: '7', created_at: '1760000000', name: ' a ' }], total: 6 },
  });
});

it('leaves out entries and members that the service has lost', async () => {
  answers([200, '{"items":[null,{"id":"m1","sender":null,"input":null,"files":[null]}],"total":2}']);
  expect(await outcome(workApi.messages('c'))).toEqual({
    value: { items: [{ id: 'm1', files: [] }], total: 2, has_more: undefined },
  });
});

it('takes a bare list for the questions of a message', async () => {
  answers([200, '{"items":[{"id":"m","contentJson":[{"question":"A?"}]}]}']);
  expect(await outcome(workApi.messages('c'))).toMatchObject({
    value: { items: [{ contentJson: { questions: [{ question: 'A?' }] } }] },
  });
});

it.each([
  ['null', undefined],
  ['{"has_more":"true","total":null}', { has_more: true }],
])('reads %s', async (body, value) => {
  answers([200, body]);
  expect(await outcome(workApi.activities('p'))).toEqual({ value });
});

it('leaves what a message carries as its sender made it', async () => {
  const card = { id: 7, type: { zh: '图' }, text: { runs: [null, 1] }, total: '6', note: null };
  answers([200, JSON.stringify({ items: [{ id: 1, content: { text: 5, card, input: card } }] })]);
  expect(await outcome(workApi.messages('c'))).toMatchObject({
    value: { items: [{ id: '1', content: { text: '5', card, input: card } }] },
  });
});

it.each([
  ['{"content":" 更好 "}', { value: ' 更好 ' }],
  ['{"content":" "}', { message: '项目指令优化失败，请稍后重试' }],
])('hands over a polished instruction only with words in it: %s', async (body, expected) => {
  answers([200, body]);
  expect(await outcome(workApi.polishInstruction('三季报', '写好点'))).toMatchObject(expected);
});

const expired = '{"code":10010,"message":"expired"}';

it('reads again with a renewed session, and fails when that doesn’t help either', async () => {
  answers([200, expired], [401, '{}'], [200, '{"id":"p"}']);
  expect(await outcome(workApi.project('p'))).toEqual({ value: { id: 'p' } });
  const sessions = fetchMock.mock.calls.map(([, init]) => new Headers(init?.headers).get('zoltsessionid'));
  expect(sessions).toEqual(['s1', 's1+', 's1++']);
  answers([200, expired], [200, expired], [200, expired]);
  expect(await outcome(workApi.project('p'))).toMatchObject({ message: 'expired', status: 401 });
});

it('never sends a message twice, but has the session renewed for the next try', async () => {
  answers([200, expired]);
  expect(await outcome(workApi.send('c', { text: 'hi', clientMsgId: 'm1' }))).toMatchObject({ status: 401 });
  expect(fetchMock).toHaveBeenCalledTimes(1);
  expect(host.session).toBe('s1+');
  expect(JSON.parse(String(fetchMock.mock.calls[0][1]?.body))).toEqual({
    content: { text: 'hi' },
    kind: 'text',
    client_msg_id: 'm1',
  });
});

it('sends no more files than a message may have', async () => {
  const files = Array.from({ length: 6 }, (_, index) => ({ id: `${index}` }));
  expect(await outcome(workApi.send('c', { text: '', files }))).toMatchObject({
    message: expect.stringContaining('5 个文件') as string,
  });
  expect(fetchMock).not.toHaveBeenCalled();
});

it('gives the reply to nobody when another user has taken over', async () => {
  fetchMock.mockImplementation(async () => {
    resetWorkIdentity();
    return new Response('{"id":"p"}');
  });
  expect(await outcome(workApi.project('p'))).toMatchObject({ message: 'Work 用户身份已变化' });
});
