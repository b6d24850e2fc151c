// @vitest-environment jsdom
import { beforeEach, expect, it, vi } from 'vitest';
import {
  ACCOUNT_SCOPE_INVALIDATED_EVENT,
  canUseAccountScope,
  getAccountScope,
  invalidateAccountScope,
  isAccountScopeCurrent,
  isAccountScopeReadable,
  isPresentIdentity,
  watchAccount,
} from './accountScope';
import { runAccountScopedRequest } from './runAccountScopedRequest';

const host = { user: {} as Record<string, unknown>, session: '' };

beforeEach(() => {
  host.user = { loginname: 'ann' };
  host.session = '';
  window.zlobject = {
    shellreq: (command) => (command.includes('getuserinfo') ? JSON.stringify(host.user) : host.session),
  };
});

it.each<[Record<string, unknown>, string]>([
  [{ loginname: ' ann ' }, 'ann'],
  [{ userid: 42 }, '42'],
  [{ loginname: '  ', userid: '42' }, 'anonymous'],
  [{}, 'anonymous'],
])('%j is %s', (user, identity) => {
  host.user = user;
  expect(getAccountScope().identity).toBe(identity);
});

it('outdates a scope when the user changes', () => {
  const scope = getAccountScope();
  expect(isAccountScopeReadable(scope)).toBe(true);
  host.user = { loginname: 'bob' };
  expect(isAccountScopeCurrent(scope)).toBe(false);
  expect(getAccountScope()).toMatchObject({ identity: 'bob', epoch: scope.epoch + 1, readable: true });
});

it('knows an anonymous user by the session', () => {
  host.user = {};
  expect(canUseAccountScope(getAccountScope())).toBe(false);
  host.session = 's1';
  const scope = getAccountScope();
  expect(canUseAccountScope(scope)).toBe(true);
  host.session = 's2';
  expect(isAccountScopeCurrent(scope)).toBe(false);
});

it('retires reads from a logout until it has failed', async () => {
  const heard = vi.fn();
  window.addEventListener(ACCOUNT_SCOPE_INVALIDATED_EVENT, heard);
  const before = getAccountScope();
  const during = invalidateAccountScope({ retireReads: true });
  expect([before, during].map(isAccountScopeCurrent)).toEqual([false, true]);
  expect(heard).toHaveBeenCalledOnce();
  const send = vi.fn().mockResolvedValue('reply');
  await expect(runAccountScopedRequest(send)).rejects.toThrow('Account scope changed');
  expect(await runAccountScopedRequest(send, { write: true })).toBe('reply');
  expect(send).toHaveBeenCalledOnce();
  expect(isAccountScopeReadable(invalidateAccountScope())).toBe(true);
});

it('lets the same user sign in again after a logout', () => {
  host.session = 's1';
  expect(invalidateAccountScope({ retireReads: true }).readable).toBe(false);
  host.session = '';
  expect(getAccountScope().readable).toBe(false);
  host.session = 's2';
  expect(getAccountScope()).toMatchObject({ identity: 'ann', readable: true });
});

it('keeps a reply from the next account', async () => {
  const request = runAccountScopedRequest(async () => {
    host.user = { loginname: 'bob' };
    return 'of ann';
  });
  await expect(request).rejects.toThrow('Account scope changed');
});

it('tells a new user and a new session apart, once each', async () => {
  const tell = vi.fn();
  host.session = 's1';
  const unwatch = watchAccount(tell);
  host.session = 's2';
  window.dispatchEvent(new Event('focus'));
  window.dispatchEvent(new Event('orvex:page-visible'));
  expect(tell.mock.calls).toEqual([['session']]);
  // Nobody tells of this one: whoever asks for the scope notices it.
  Object.assign(host, { user: { loginname: 'bob' }, session: 's3' });
  getAccountScope();
  await Promise.resolve();
  expect(tell.mock.calls).toEqual([['session'], ['user']]);
  unwatch();
  invalidateAccountScope();
  expect(tell).toHaveBeenCalledTimes(2);
});

it('lets everything go on when the host only now names the user', () => {
  const tell = vi.fn();
  Object.assign(host, { user: {}, session: 's1' });
  const unwatch = watchAccount(tell);
  const scope = getAccountScope();
  const isHis = () => [isAccountScopeReadable(scope), isPresentIdentity(scope.identity)];
  host.user = { loginname: 'ann' };
  window.dispatchEvent(new Event('focus'));
  expect([getAccountScope().identity, ...isHis()]).toEqual(['ann', true, true]);
  host.user = { loginname: 'bob' };
  expect(isHis()).toEqual([false, false]);
  window.dispatchEvent(new Event('focus'));
  expect(tell.mock.calls).toEqual([['name'], ['user']]);
  unwatch();
});

it('looks as often as the most curious one wants', () => {
  vi.useFakeTimers();
  const tell = vi.fn();
  const unwatch = [watchAccount(tell, { everyMs: 3000 }), watchAccount(() => undefined, { everyMs: 250 })];
  host.user = { loginname: 'bob' };
  vi.advanceTimersByTime(250);
  expect(tell).toHaveBeenCalledOnce();
  unwatch[1]();
  host.user = { loginname: 'ann' };
  vi.advanceTimersByTime(2999);
  expect(tell).toHaveBeenCalledOnce();
  vi.advanceTimersByTime(1);
  expect(tell).toHaveBeenCalledTimes(2);
  unwatch[0]();
  vi.useRealTimers();
});
