// @vitest-environment jsdom
import { beforeEach, expect, it, vi } from 'vitest';
import {
  ACCOUNT_SCOPE_INVALIDATED_EVENT,
  canUseAccountScope,
  getAccountScope,
  invalidateAccountScope,
  isAccountScopeCurrent,
  isAccountScopeReadable,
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

it('keeps a reply from the next account', async () => {
  const request = runAccountScopedRequest(async () => {
    host.user = { loginname: 'bob' };
    return 'of ann';
  });
  await expect(request).rejects.toThrow('Account scope changed');
});
