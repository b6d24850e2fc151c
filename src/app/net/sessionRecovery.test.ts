// @vitest-environment jsdom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { isSessionError, redactLogSource, withSessionRetry } from './sessionRecovery';

it.each<[unknown, boolean]>([
  [401, true],
  ['10010', true],
  [{ status: 401 }, true],
  [{ code: 10011 }, true],
  [{ status: false, code: 10010 }, true],
  [{ responseData: { error: { code: '10010' } } }, true],
  [403, false],
  [10012, false],
  [null, false],
  [new DOMException('', 'AbortError'), false],
  [{ status: 500, code: 10010 }, false],
])('%j is a session error: %s', (value, expected) => {
  expect(isSessionError(value)).toBe(expected);
});

it.each([
  ['requestGet:GET:/api/user?token=secret#x', 'requestGet:GET:/api/user'],
  ['request:POST:https://user:word@host.test/a/b?x=1', 'request:POST:host.test/a/b'],
  ['/login?token=secret&next=https://host.test/a', '/login'],
  ['http?token=secret', 'http'],
  [undefined, 'unknown'],
])('logs %s as %s', (source, logged) => {
  expect(redactLogSource(source)).toBe(logged);
});

describe('withSessionRetry', () => {
  const expired = { code: 10010 };
  const refreshSession = vi.fn();

  beforeEach(() => {
    vi.useFakeTimers();
    refreshSession.mockClear();
    window.zlobject = { shellreq: () => '', refreshSession };
  });
  afterEach(() => {
    vi.useRealTimers();
    delete window.zlobject;
  });

  it('asks the host once for all who wait, then repeats each', async () => {
    const attempts = [1, 2].map((value) => vi.fn().mockRejectedValueOnce(401).mockResolvedValueOnce(value));
    const results = Promise.all(attempts.map((attempt) => withSessionRetry(attempt)));
    await vi.advanceTimersByTimeAsync(2499);
    expect(attempts[0]).toHaveBeenCalledTimes(1);
    await vi.advanceTimersByTimeAsync(1);
    expect(await results).toEqual([1, 2]);
    expect(refreshSession).toHaveBeenCalledTimes(1);
  });

  it('gives the last reply to the caller when the session stays invalid', async () => {
    const attempt = vi.fn().mockResolvedValue(expired);
    const result = withSessionRetry(attempt);
    await vi.advanceTimersByTimeAsync(5000);
    expect(await result).toBe(expired);
    expect(attempt).toHaveBeenCalledTimes(3);
    expect(refreshSession).toHaveBeenCalledTimes(2);
  });

  it.each([
    ['repeats with a session that is new already, and asks for no other', 'lin', 2],
    ['repeats nothing as another user', 'chen', 1],
  ])('%s', async (_name, nextUser, attempts) => {
    let phone = { session: 'old', loginname: 'lin' };
    window.zlobject = {
      refreshSession,
      shellreq: (command: string) =>
        command.includes('getuserinfo') ? JSON.stringify(phone) : (phone.session as never),
    };
    const attempt = vi.fn(async () => {
      if (phone.session === 'new' && attempt.mock.calls.length > 1) return 'done';
      phone = { session: 'new', loginname: nextUser };
      throw 401;
    });
    await withSessionRetry(attempt).catch(() => undefined);
    expect(attempt).toHaveBeenCalledTimes(attempts);
    expect(refreshSession).not.toHaveBeenCalled();
  });

  it('does not wait for a host that is not there', async () => {
    delete window.zlobject;
    await expect(withSessionRetry(() => Promise.reject(401))).rejects.toBe(401);
  });
});
