// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { assertWriteConfirmed } from './assertWriteConfirmed';
import {
  deactivateAccount,
  fetchDeactivationStatus,
  readDeactivationStatus,
  resetDeactivationState,
  writeDeactivationStatus,
} from './userDeactivation';

let user: { loginname?: string };
const answers = (body: unknown, status = 200) =>
  vi.stubGlobal(
    'fetch',
    vi.fn(async () => new Response(JSON.stringify(body), { status })),
  );

beforeEach(() => {
  user = { loginname: 'lin.yue' };
  window.zlobject = { shellreq: (text) => (text.includes('getuserinfo') ? JSON.stringify(user) : 'session') };
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
});
afterEach(() => {
  localStorage.clear();
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

it.each([
  [{ code: 0 }, true],
  [{ code: '200', success: true }, true],
  [{ success: true }, true],
  [{}, false],
  [{ code: 0, success: false }, false],
  [{ code: 500 }, false],
  [{ code: 0, data: false }, false],
  [{ code: 0, error: 'full' }, false],
  [[], false],
  ['ok', false],
])('%j confirms a write: %s', (reply, confirms) => {
  if (confirms) expect(assertWriteConfirmed(reply)).toBe(reply);
  else expect(() => assertWriteConfirmed(reply)).toThrow('Write response did not confirm success');
});

it('keeps the answer for its user alone, and for six hours as fresh', async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  answers({ code: 0, data: { isDeactivated: true } });
  await fetchDeactivationStatus();
  expect(readDeactivationStatus({ allowStale: false })?.isDeactivated).toBe(true);
  vi.advanceTimersByTime(6 * 3_600_000);
  expect(readDeactivationStatus({ allowStale: false })).toBeNull();
  expect(readDeactivationStatus()?.isDeactivated).toBe(true);
  user = { loginname: 'chen.hao' };
  expect(readDeactivationStatus()).toBeNull();
});

it('stores nothing for a user without a name', () => {
  user = {};
  writeDeactivationStatus({ isDeactivated: true, deactivatedAt: null });
  expect(localStorage).toHaveLength(0);
});

it('drops answers that no longer count', async () => {
  answers({ code: 0, data: { isDeactivated: 'true' } });
  await expect(fetchDeactivationStatus()).rejects.toThrow('Invalid deactivation status');
  answers({ code: 0, data: { isDeactivated: true } });
  const first = fetchDeactivationStatus();
  const second = fetchDeactivationStatus();
  await expect(first).rejects.toThrow('superseded');
  await second;
  const late = fetchDeactivationStatus();
  resetDeactivationState();
  await expect(late).rejects.toThrow('Deactivation identity changed');
  expect(readDeactivationStatus()).toBeNull();
});

it('does not wait for a service that hangs', async () => {
  vi.useFakeTimers();
  vi.stubGlobal('fetch', (_url: string, { signal }: RequestInit) => {
    return new Promise((_resolve, reject) =>
      signal?.addEventListener('abort', () => reject(new DOMException('', 'AbortError'))),
    );
  });
  const answer = expect(fetchDeactivationStatus()).rejects.toThrow(DOMException);
  await vi.advanceTimersByTimeAsync(8000);
  await answer;
});

it.each<[string, unknown, number, string]>([
  ['the service says why', { message: 'You still hold points.' }, 409, 'You still hold points.'],
  ['the service confirms nothing', { code: 0, data: {} }, 200, 'Deactivation was not confirmed'],
])('does not cancel the account when %s', async (_name, body, status, message) => {
  answers(body, status);
  await expect(deactivateAccount('moving')).rejects.toThrow(message);
});
