// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { wait } from '~/app/base/wait';
import { getDefaultConversationMode } from '~/app/host/defaultConversationMode';
import { getAccountScope } from '~/app/net/accountScope';
import { getPersonalisation } from './personalisationApi';
import {
  buildUserProfile,
  fetchUserProfile,
  readCachedUserProfile,
  updateCachedUserProfile,
} from './userProfileCache';
import {
  fetchPersonalisation,
  readCachedPersonalisation,
  savePersonalisationInScope,
} from './userPersonalisationCache';

const phone = new Map<string, string>();
let userid = '';
let answer: () => Response | Promise<Response>;
const json = (body: unknown, status = 200) => new Response(JSON.stringify(body), { status });
const asked = vi.fn((..._call: unknown[]) => Promise.resolve(answer()));

let users = 0;
beforeEach(() => {
  users += 1;
  userid = `user ${users}`;
  vi.stubGlobal('fetch', asked);
  window.zlobject = {
    shellreq: () => JSON.stringify({ loginname: userid, phone: '13800001234' }),
    getData: (_space, key) => phone.get(key) ?? '',
    saveData: (_space, key, value) => void phone.set(key, value),
  };
});
afterEach(() => {
  vi.unstubAllGlobals();
  asked.mockClear();
});

it.each([
  ['a name of its own', { name: '林悦' }, {}, '林悦'],
  ['the service before the phone', { name: '林悦' }, { name: 'Lin' }, '林悦'],
  ['the phone where the service says nothing', { name: null }, { name: 'Lin' }, 'Lin'],
  ['the end of a number', {}, { phone: '13800001234' }, 'USER_1234'],
  ['nothing for nobody', {}, {}, ''],
])('shows %s', (_case, service, phone, name) => {
  expect(buildUserProfile(service, phone).displayName).toBe(name);
});

it('asks once within five minutes, and keeps what the user has changed meanwhile', async () => {
  answer = () => json({ code: 0, data: { name: 'Old', isInternal: 'Y ' } });
  const [first] = await Promise.all([fetchUserProfile(), fetchUserProfile()]);
  await fetchUserProfile();
  expect(first).toMatchObject({ displayName: 'Old', isInternal: true });
  expect(asked).toHaveBeenCalledTimes(1);

  const late = fetchUserProfile({ force: true });
  updateCachedUserProfile({ name: 'New' });
  await expect(late).rejects.toThrow('retired');
  expect(readCachedUserProfile().displayName).toBe('New');
});

it('serves the phone’s word in this page while the service is down', async () => {
  answer = () => json({}, 500);
  expect((await fetchUserProfile()).displayName).toBe('USER_1234');
  expect(localStorage.getItem(`orvex_user_profile:${userid}`)).toBeNull();
});

it.each([
  ['an empty record', { code: '0', data: null }, {}],
  ['a bare record', { theme: 'dark' }, { theme: 'dark' }],
  [
    'the mode under its older name',
    { code: 0, data: { conversation_mode: '12' } },
    { conversationMode: '12' },
  ],
])('reads %s', async (_case, reply, record) => {
  answer = () => json(reply);
  await expect(getPersonalisation()).resolves.toMatchObject(record);
});

it.each([
  ['an unknown record', { colour: 'red' }],
  ['a refusal inside', { code: 0, data: { success: false } }],
  ['a refusal', { code: 0, success: false, data: { theme: 'dark' } }],
])('refuses %s', async (_case, reply) => {
  answer = () => json(reply);
  await expect(getPersonalisation()).rejects.toThrow();
});

it('begins new conversations in the mode that the record names', async () => {
  answer = () => json({ code: 0, data: { conversationMode: 'agent_mode' } });
  await fetchPersonalisation();
  expect(getDefaultConversationMode()).toBe('12');
  answer = () => json({}, 500);
  await expect(fetchPersonalisation()).resolves.toMatchObject({ conversationMode: 'agent_mode' });
  expect(readCachedPersonalisation()?.conversationMode).toBe('agent_mode');
  const wanted = fetchPersonalisation({ force: true, allowCachedFallback: false });
  await expect(wanted).rejects.toBeDefined();
});

it('brings a user’s mode back after somebody else has had the phone', async () => {
  const lin = userid;
  answer = () => json({ code: 0, data: { conversationMode: 'agent_mode' } });
  await fetchPersonalisation();
  // The phone stores it with the next turn.
  await wait(0);
  userid = `${lin}'s guest`;
  answer = () => json({ code: 0, data: { conversationMode: 'quick_chat' } });
  await fetchPersonalisation();
  expect(getDefaultConversationMode()).toBe('0');
  userid = lin;
  await fetchPersonalisation();
  expect(getDefaultConversationMode()).toBe('12');
});

it('shows a choice that the service confirms only after it was told as failed', async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  let confirm = (_reply: Response) => {};
  answer = () => new Promise<Response>((resolve) => (confirm = resolve));
  const choice = { conversationMode: 'agent_mode' };
  const saving = expect(savePersonalisationInScope(choice, { scope: getAccountScope() })).rejects.toThrow();
  await vi.advanceTimersByTimeAsync(30_000);
  await saving;
  answer = () => json({ code: 0, data: choice });
  confirm(json({ code: 0, data: null }));
  await vi.waitFor(() => expect(readCachedPersonalisation()).toMatchObject(choice));
  expect(getDefaultConversationMode()).toBe('12');
});
