// @vitest-environment jsdom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { normalizeUpgradeStatus, wxBotApi, wxRefusalText } from './wxBotApi';

/**
 * One mock serves the whole document of tests: `answer` sets its reply, the tests then read its
 * recorded calls.
 */
const fetched = vi.fn<typeof fetch>();
/**
 * The response is made inside the function, anew for each call, because the body of a `Response`
 * can be read just once.
 */
const answer = (reply: unknown, status = 200) =>
  fetched.mockImplementation(async () => new Response(JSON.stringify(reply), { status }));

beforeEach(() => {
  vi.stubGlobal('fetch', fetched);
});
// The reset also empties `mock.calls`. Without it `calls[0]` would still be the request of an
// earlier test.
afterEach(() => {
  vi.unstubAllGlobals();
  fetched.mockReset();
});

it.each([
  ['the session, behind the gateway', wxBotApi.getSession, 'GET /aggregation/api/auth/session'],
  ['an attempt without an id', () => wxBotApi.getBindSession(''), 'GET /api/wx/bind/session'],
  [
    'a code without a token',
    () => wxBotApi.checkBindQrStatus('a&b', ''),
    'GET /api/wx/qr-status?sessionId=a%26b',
  ],
  ['a new code', () => wxBotApi.createBindQrCode('s1'), 'POST /api/wx/qrcode {"sessionId":"s1"}'],
  ['an end', wxBotApi.unbindBot, 'POST /api/wx/bot/unbind {}'],
])('asks for %s', async (_name, ask, request) => {
  answer({});
  await ask();
  // Joins method, address and body into one line; `filter(Boolean)` drops a body that is
  // undefined, so a GET ends with its address. The empty token is gone from the query, while `a&b`
  // arrives as `a%26b`.
  const [url, init] = fetched.mock.calls[0];
  expect([init?.method, url, init?.body].filter(Boolean).join(' ')).toBe(request);
});

it.each([
  ['no bot yet', null, null],
  ['a bot', { bindStatus: 'bound', instanceId: 7, isLatestVersion: false }, { instanceId: '7', message: '' }],
])('reads %s', async (_name, reply, bot) => {
  answer(reply);
  // A `bot` of null is compared as null itself, otherwise just the listed fields count: 7 becomes
  // '7', and the absent message becomes ''.
  await expect(wxBotApi.getBot()).resolves.toEqual(bot && expect.objectContaining(bot));
});

describe('a refusal', () => {
  it.each([
    ['in its own words', { error: '云服务重启正在进行中:r1' }, 409, '云服务重启正在进行中:r1'],
    ['with a status of success', { code: 500, message: '不行' }, 200, '不行'],
    ['without a word', {}, 500, ''],
    ['of an expired session', { code: 10010, message: 'expired' }, 200, ''],
  ])('comes %s', async (_name, reply, status, text) => {
    answer(reply, status);
    // `catch` turns the rejection into a value. If the call went through, `failure` would be
    // undefined and the next line would fail.
    const failure = await wxBotApi.unbindBot().catch((error: unknown) => error);
    expect(failure).toBeInstanceOf(Error);
    expect(wxRefusalText(failure)).toBe(text);
  });
});

it.each([
  [null, null],
  ['text', null],
  [
    { data: { upgrade_status: 'running', target_version: '1.0.0' } },
    { status: 'running', latestVersion: '1.0.0', latestVersionResolved: true, forceUpgrade: false },
  ],
  [{ status: 'force_upgrade' }, { forceUpgrade: true, latestVersionResolved: false }],
  [{ upgrade_status: 'force_upgrade' }, { status: 'force_upgrade', forceUpgrade: false }],
  [
    { latest_version_resolved: false, latestVersion: '2' },
    { latestVersionResolved: false, latestVersion: '2' },
  ],
  [
    { version: '', service_version: '1', message: 'm' },
    { currentVersion: '1', summary: 'm', message: 'm' },
  ],
])('reads the state of an upgrade from %j', (reply, status) => {
  // The two spellings differ in effect: `status: 'force_upgrade'` sets the flag, while
  // `upgrade_status` fills `status` and leaves `forceUpgrade` false.
  expect(normalizeUpgradeStatus(reply)).toEqual(status && expect.objectContaining(status));
});
