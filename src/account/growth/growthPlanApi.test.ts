// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { initTranslations } from '~/i18n/translate';
import { claimGrowthTask, getGrowthActivity, getGrowthOverview, redeemStreakTiers } from './growthPlanApi';

const fetchMock = vi.fn<typeof fetch>();
const answer = (body: unknown, status = 200) => new Response(JSON.stringify(body), { status });
let session = '';

beforeEach(() => {
  initTranslations('zh-CN');
  vi.useFakeTimers();
  vi.stubGlobal('fetch', fetchMock);
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
  fetchMock.mockReset();
  session = 's1';
  window.zlobject = {
    shellreq: (command) => {
      if (/refresh/i.test(command)) session = 's2';
      return /getuserinfo/.test(command) ? '{"loginname":"anna"}' : session;
    },
  };
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  delete window.zlobject;
});

async function outcome(call: Promise<unknown>) {
  const settled = call.catch(({ message, serverResponded }) => ({ message, serverResponded }));
  await vi.advanceTimersByTimeAsync(60_000);
  return settled;
}

it.each([
  ['a reply without an envelope', answer({ success: true }), { success: true, message: '' }],
  [
    'a code of its own kind',
    answer({ code: 200, data: { success: true } }),
    { message: '任务奖励领取失败', serverResponded: true },
  ],
  [
    'a refusal within',
    answer({ code: 0, message: 'ok', data: { success: false, message: '已领取' } }),
    { message: '已领取', serverResponded: true },
  ],
  ['a broken service', answer({}, 500), { message: '任务奖励领取失败', serverResponded: true }],
  ['a gateway in its place', answer({}, 504), { message: '任务奖励领取失败', serverResponded: false }],
  [
    'a broken line',
    new TypeError('Failed to fetch'),
    { message: '任务奖励领取失败', serverResponded: false },
  ],
])('reads %s', async (_name, reply, expected) => {
  fetchMock.mockImplementation(() =>
    reply instanceof Response ? Promise.resolve(reply) : Promise.reject(reply),
  );
  expect(await outcome(claimGrowthTask('a'))).toEqual(expected);
});

it('gives up on a service that never answers', async () => {
  fetchMock.mockReturnValue(new Promise(() => undefined));
  expect(await outcome(claimGrowthTask('a'))).toEqual({
    message: '请求超时，请稍后重试',
    serverResponded: false,
  });
});

it('renews an expired session for the next claim, and doesn’t send this one again', async () => {
  fetchMock.mockImplementation(async () => answer({ code: 10010, message: 'expired' }));
  expect(await outcome(claimGrowthTask('a'))).toEqual({ message: 'expired', serverResponded: true });
  expect([fetchMock.mock.calls.length, session]).toEqual([1, 's2']);
});

it('takes a partly redeemed streak, but none without results', async () => {
  fetchMock.mockResolvedValueOnce(answer({ data: { success: false, results: [{ success: true }] } }));
  expect(await outcome(redeemStreakTiers('2026-05', [7]))).toMatchObject({ success: false, isPartial: true });
  fetchMock.mockResolvedValueOnce(answer({ data: { success: true } }));
  expect(await outcome(redeemStreakTiers('2026-05', [7]))).toMatchObject({
    message: '连续活跃奖励兑换失败',
  });
});

it('bears an empty plan, and one with a broken link', async () => {
  fetchMock.mockResolvedValueOnce(answer({ data: {} }));
  expect(await outcome(getGrowthOverview())).toEqual({
    tasks: [],
    badges: [],
    wheel: null,
    makeupCards: 0,
    lotteryChances: 0,
  });
  const tasks = [
    null,
    { taskCode: 'a', action: '/experts/%E0%A4%A', icon: '/operation/api/growth-plan/icons/a.png' },
  ];
  fetchMock.mockResolvedValueOnce(answer({ data: { tasks } }));
  expect(await outcome(getGrowthOverview())).toMatchObject({
    tasks: [{ taskType: 'unsupported', accepted: true, icon: '/api/growth-plan/icons/a.png' }],
  });
});

it('asks for a month or for a year', async () => {
  await expect(getGrowthActivity({ month: '2026-05', year: '2026' })).rejects.toThrow();
  expect(fetchMock).not.toHaveBeenCalled();
});
