// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { connectorChatPrompt, isSameMediaChannel } from './connectorHelpers';
import { connectorsApi } from './connectorsApi';

const fetched = vi.fn<typeof fetch>();
const answer = (reply: unknown, status = 200) =>
  fetched.mockImplementation(async () => new Response(JSON.stringify(reply), { status }));

beforeEach(() => {
  vi.stubGlobal('fetch', fetched);
});
afterEach(() => {
  vi.unstubAllGlobals();
  fetched.mockReset();
});

const withFields = (fields: unknown) => [{ connectorCode: 'a', display: { authForm: { fields } } }];

it.each([
  ['a form without fields', { code: '200', data: withFields(null) }, undefined],
  ['fields that are no list', { code: 200, data: withFields({}) }, 'Invalid credential form'],
  ['a field without a key', { code: 200, data: withFields([{ key: '' }]) }, 'Invalid credential form'],
  ['a record without a code', { code: 200, data: [{}] }, 'Invalid connector records'],
  ['no code of success', { success: true, data: [] }, 'Invalid connector response'],
  ['a refusal', { code: 200, success: false, message: 'No' }, 'No'],
])('reads the list of connectors: %s', async (_name, reply, message) => {
  answer(reply);
  const list = connectorsApi.list();
  await (message ? expect(list).rejects.toThrow(message) : expect(list).resolves.toHaveLength(1));
  expect(fetched.mock.calls[0][0]).toBe('/aggregation/api/platform/connectors');
});

it('takes channels without a code of success, too', async () => {
  answer({ success: true, data: { subscriptions: [{ channelId: 'c' }], recommendations: [] } });
  await expect(connectorsApi.mediaHome()).resolves.toMatchObject({ subscriptions: [{ channelId: 'c' }] });
});

it('completes an authorization under the session that it is given', async () => {
  answer({ success: true });
  await connectorsApi.complete('?code=c&state=s', 'of-the-opener');
  const [address, options] = fetched.mock.calls[0];
  expect(address).toBe('/aggregation/api/platform/connectors/oauth/callback?code=c&state=s');
  expect(options?.headers).toMatchObject({ zoltsessionid: 'of-the-opener' });
  answer({ success: false });
  await expect(connectorsApi.complete('?code=c&state=s', 's')).rejects.toThrow('Authorization failed');
});

it.each([
  [[{ 'zh-CN': '看看' }, null, { 'zh-CN': ' ' }], 'zh-CN', '{连接器：笔记}看看'],
  [[{ 'zh-CN': '看看' }], 'en-US', '{连接器：笔记}Help me'],
  [null, 'en-US', '{连接器：笔记}Help me'],
])('begins a question with the tag that the agent knows', (prompts, locale, text) => {
  expect(connectorChatPrompt({ prompts }, '笔记', locale, 'Help me')).toBe(text);
});

it('knows a channel by its id, else by its name among those of its kind', () => {
  const one = { channelId: '1', channelIdentity: 'gh', channelType: 'WECHAT' };
  expect(isSameMediaChannel(one, { channelId: '1' })).toBe(true);
  expect(isSameMediaChannel(one, { channelId: '2', channelIdentity: 'gh' })).toBe(true);
  expect(isSameMediaChannel(one, { channelIdentity: 'gh', channelType: 'OTHER' })).toBe(false);
  expect(isSameMediaChannel({ channelId: '' }, { channelId: '' })).toBe(false);
});
