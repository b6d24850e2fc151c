// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { invalidateAccountScope } from '~/app/net/accountScope';
import { checkPointsBalance, fetchPointsBalance } from './pointsBalance';

let requests = 0;

function balanceIs(answer: unknown, delay = 0) {
  requests = 0;
  vi.stubGlobal('fetch', async (_url: string, { signal }: RequestInit) => {
    requests += 1;
    await new Promise((resolve, reject) => {
      setTimeout(resolve, delay);
      signal?.addEventListener('abort', () => reject(new Error('aborted')));
    });
    return new Response(JSON.stringify({ code: 200, data: { totalBalance: answer } }));
  });
}

beforeEach(() => {
  vi.useFakeTimers();
  // Each test begins as another account.
  invalidateAccountScope();
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

async function settled<Value>(promise: Promise<Value>): Promise<Value> {
  await vi.advanceTimersByTimeAsync(60_000);
  return promise;
}

it.each([
  ['438', 0, { ok: false, insufficient: true }, 1],
  [438, 0.5, { ok: true, insufficient: false }, 1],
  ['438', 'many', { ok: true, insufficient: false }, 1],
  ['4438', 0, { ok: true, insufficient: false }, 0],
])('lets business %s ask with %s points: %j', async (businessCode, balance, result, count) => {
  balanceIs(balance);
  const checks = Promise.all([checkPointsBalance(businessCode), checkPointsBalance(businessCode)]);
  expect(await settled(checks)).toEqual([result, result]);
  expect(requests).toBe(count);
});

it('falls back to the last known balance after five seconds', async () => {
  balanceIs(70);
  expect(await settled(fetchPointsBalance())).toBe(70);
  balanceIs(80, 6000);
  expect(await settled(fetchPointsBalance({ force: true }))).toBe(70);
});

it('drops a balance that arrives after a change of account', async () => {
  balanceIs(70, 1000);
  const balance = fetchPointsBalance();
  invalidateAccountScope();
  expect(await settled(balance)).toBeNull();
});
