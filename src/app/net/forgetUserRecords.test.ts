// @vitest-environment jsdom
import { expect, it, vi } from 'vitest';
import { forgetUserRecords } from './forgetUserRecords';
import { userKey } from './userKey';

it('removes at a log-out what tells of a user, from the page and the phone', () => {
  const phone: Record<string, string> = {
    [userKey('orvex:meeting-prompt-context:v1')]: 'minutes',
    [userKey('orvex_virtual_agents', 'ann')]: 'too long for the page',
    theme: 'dark',
  };
  window.zlobject = {
    getData: (_space, key) => phone[key] ?? '',
    saveData: (_space, key, value) => void (phone[key] = value),
  };
  const role = userKey('orvex_work_role:v2', '7');
  for (const key of [userKey('orvex-security-search', 'search', '7'), role, 'orvex-security-searches'])
    localStorage.setItem(key, 'kept');
  sessionStorage.setItem(userKey('orvex_work_manual_draft:v1', '7'), 'Plan');
  forgetUserRecords('ann');
  expect(Object.values(phone).filter(Boolean)).toEqual(['dark']);
  expect(Object.keys(localStorage).sort()).toEqual(['orvex-security-searches', role].sort());
  expect(sessionStorage).toHaveLength(0);
});

it('removes it from the phone also where the page may keep nothing', () => {
  const phone: Record<string, string> = { [userKey('orvex:meeting-prompt-context:v1')]: 'minutes' };
  window.zlobject = {
    getData: (_space, key) => phone[key] ?? '',
    saveData: (_space, key, value) => void (phone[key] = value),
  };
  vi.spyOn(window, 'localStorage', 'get').mockImplementation(() => {
    throw new DOMException('denied', 'SecurityError');
  });
  forgetUserRecords('ann');
  expect(Object.values(phone).filter(Boolean)).toEqual([]);
});
