// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { meetingApi } from '../meetingApi';
import { meetingService } from '../meetingService.fixture';

let service: ReturnType<typeof meetingService>;

beforeEach(() => {
  vi.useFakeTimers();
  service = meetingService();
});
afterEach(() => {
  // The token of a session is kept as long as the page lives.
  service.phone.session = '';
  service.close();
  vi.useRealTimers();
});

const sessions = { count: 0 };
const newSession = () => (service.phone.session = `session ${(sessions.count += 1)}`);
const settled = async <T>(promise: Promise<T>, milliseconds = 60_000) => {
  const outcome = promise.then(
    (value) => ({ value }),
    (error: unknown) => ({ error: error as Error & { code?: string } }),
  );
  await vi.advanceTimersByTimeAsync(milliseconds);
  return outcome as Promise<{ value?: T; error?: Error & { code?: string } }>;
};

it('logs in once for each session', async () => {
  const first = newSession();
  await settled(Promise.all([meetingApi.getMeetings({}), meetingApi.getFavorites({ pageSize: 50 })]));
  const second = newSession();
  await settled(meetingApi.getMeetings({ scope: 'all' }));
  expect(service.asked('loginByMcpSession')).toHaveLength(2);
  expect(service.asked('queryMyFavorites')[0]).toMatchObject({
    token: `token of ${first}`,
    body: { pageSize: 20 },
  });
  expect(service.asked('search')[0].token).toBe(`token of ${second}`);
});

it.each([
  ['a new session', true, 2],
  ['the same one', false, 1],
])('asks for a session when the login is refused: %s', async (_name, isRenewed, logins) => {
  const refused = newSession();
  service.refreshSession.mockImplementation(() => isRenewed && newSession());
  service.answers.loginByMcpSession = () =>
    service.phone.session === refused
      ? { code: 1003, msg: 'visa 1003-207' }
      : { code: 0, data: { token: 'token' } };
  const { error } = await settled(meetingApi.getMeetings({}));
  expect(error?.message).toBe(isRenewed ? undefined : 'visa 1003-207');
  expect(service.asked('loginByMcpSession')).toHaveLength(logins);
  expect(service.refreshSession).toHaveBeenCalledTimes(1);
});

it('reads again after an expired session, and leaves writes to the next tap', async () => {
  const expired = newSession();
  service.refreshSession.mockImplementation(newSession);
  const answer = () => (service.phone.session === expired ? { code: 10010 } : { code: 0, data: {} });
  Object.assign(service.answers, { search: answer, updateAction: answer });
  await settled(meetingApi.getMeetings({ scope: 'all' }));
  expect(service.asked('search')).toHaveLength(2);

  service.phone.session = expired;
  expect((await settled(meetingApi.toggleFavorite('live:12', false))).error).toBeDefined();
  expect(service.asked('updateAction')).toHaveLength(1);
  expect((await settled(meetingApi.toggleFavorite('live:12', false))).value).toEqual({
    id: 'live:12',
    isFavorite: false,
  });
  expect(service.asked('updateAction')[1].body).toEqual({ liveId: 12, isFavorite: false });
});

it('logs in anew when its token ends before the session', async () => {
  newSession();
  let tokens = 0;
  service.answers.loginByMcpSession = () => ({ code: 0, data: { token: `token ${(tokens += 1)}` } });
  service.answers.search = (_body, { token }) =>
    token === 'token 1' ? { code: 10010 } : { code: 0, data: {} };
  expect((await settled(meetingApi.getMeetings({ scope: 'all' }))).error).toBeUndefined();
  expect(tokens).toBe(2);
});

it('asks for a list twice when nobody answers', async () => {
  newSession();
  service.answers.search = () => new Promise(() => undefined);
  service.answers.hotLives = service.answers.search;
  const outcome = settled(meetingApi.getMeetings({ scope: 'all' }), 12_349);
  await vi.advanceTimersByTimeAsync(0);
  expect(service.asked('search')).toHaveLength(1);
  await vi.advanceTimersByTimeAsync(12_351);
  expect(service.asked('search')).toHaveLength(2);
  await vi.advanceTimersByTimeAsync(12_000);
  expect((await outcome).error?.code).toBe('MEETING_REQUEST_TIMEOUT');
  await settled(meetingApi.getPopularMeetings());
  expect(service.asked('hotLives')).toHaveLength(1);
});

it.each<[string, () => Promise<unknown>, string]>([
  ['star of an own record', () => meetingApi.toggleFavorite('amtg:12'), '该会议没有可操作的市场会议 ID'],
  ['deleted nothing', () => meetingApi.deleteAmtg(0), '无效的会议记录 ID'],
  ['unknown task', () => meetingApi.getAiMeetingTask('x'), '无效的 AI 听会任务 ID'],
  ['empty link', () => meetingApi.parseMediaUrl({}), '请输入媒体链接'],
  [
    'invitation',
    () => meetingApi.createAiMeeting({ meetingInfo: '你好' }),
    '未识别到腾讯会议号，请粘贴完整会议邀请',
  ],
])('sends nothing for what can’t succeed: %s', async (_name, act, message) => {
  newSession();
  expect((await settled(act())).error?.message).toBe(message);
  expect(service.asked('loginByMcpSession')).toHaveLength(0);
});

it.each([
  [{ code: 0 }, undefined],
  [{ code: 0, success: false, bizMsg: '已删除' }, '已删除'],
  [{ code: 9, msg: '繁忙' }, '繁忙'],
  [{}, '删除失败，请重试'],
])('deletes a record: %j', async (reply, message) => {
  newSession();
  service.answers.delete = () => reply;
  expect((await settled(meetingApi.deleteAmtg(5))).error?.message).toBe(message);
});

it('creates tasks', async () => {
  newSession();
  service.answers.createAIMeeting = () => ({ code: 0, data: { amtgId: 31 } });
  service.answers.createMediaUrlTask = () => ({ code: 0, data: 32 });
  service.answers.parseMediaUrl = () => ({ code: 0, data: { mediaUrl: 'https://x/a.mp4' } });
  const meetingInfo = '周会\n会议号：123456789\n2024/05/10 14:00-15:00';
  expect((await settled(meetingApi.createAiMeeting({ meetingInfo }))).value).toMatchObject({
    id: 'amtg:31',
    title: '周会',
  });
  expect(service.asked('createAIMeeting')[0].body).toMatchObject({ addType: 2, conLable: 1, sourceType: 1 });
  const originalUrl = 'https://x/page';
  expect((await settled(meetingApi.parseMediaUrl({ url: originalUrl }))).value).toEqual({
    mediaUrl: 'https://x/a.mp4',
    originalUrl,
  });
  expect((await settled(meetingApi.createMediaUrlTask({ originalUrl }))).value).toMatchObject({
    id: 'amtg:32',
    title: '网络资源转记任务',
    relationType: 3,
  });
});
