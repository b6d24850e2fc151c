// @vitest-environment jsdom
import { beforeEach, expect, it, vi } from 'vitest';
import { installDataClient } from './dataClient.fixture';

const fetchMock = vi.fn<typeof fetch>();
const logged = vi.fn();
const reply =
  (body: unknown, status = 200) =>
  async () =>
    new Response(JSON.stringify(body), { status });

let session: typeof import('./OrvexSession');
let client: ReturnType<typeof installDataClient>;

beforeEach(async () => {
  vi.resetModules();
  vi.stubGlobal('fetch', fetchMock);
  vi.spyOn(console, 'log').mockReturnValue();
  window.zlobject = { writeLogToLocalWithContent: (_tag: string, line: string) => void logged(line) };
  logged.mockReset();
  fetchMock.mockReset().mockImplementation(reply({ sessionId: 'key-1' }));
  client = installDataClient();
  session = await import('./OrvexSession');
});

it('takes the key from wherever the reply holds it, and asks once', async () => {
  fetchMock.mockImplementation(reply({ sessionId: '', user: { sessionId: ' key-2 ' } }));
  expect(await Promise.all([session.resolveDataSessionId(), session.resolveDataSessionId()])).toEqual([
    'key-2',
    'key-2',
  ]);
  expect(fetchMock).toHaveBeenCalledOnce();
});

it('asks again after a refusal, but not after an empty answer', async () => {
  fetchMock.mockImplementationOnce(reply({}, 403)).mockImplementation(reply({}));
  expect(await session.resolveDataSessionId()).toBe('');
  expect(logged).toHaveBeenCalledWith(expect.stringMatching(/result=session_auth_failed.*httpStatus=403/));
  await session.resolveDataSessionId();
  expect(await session.resolveDataSessionId()).toBe('');
  expect(fetchMock).toHaveBeenCalledTimes(2);
  await expect(session.ensureDataSession()).rejects.toThrow('missing sessionId');
});

it('starts the client once per key and reconnects it for another one', async () => {
  const { initWebDataClient, reconnectWebDataClient } = client.library;
  await Promise.all([session.ensureDataSession(), session.ensureDataSession()]);
  await session.ensureDataSession();
  expect(initWebDataClient).toHaveBeenCalledOnce();
  expect(reconnectWebDataClient).not.toHaveBeenCalled();

  vi.mocked(reconnectWebDataClient).mockResolvedValueOnce(false);
  await expect(session.ensureDataClientReady('key-2')).rejects.toThrow(
    'reconnectWebDataClient returned false',
  );
  expect(await session.ensureDataClientReady('key-2')).toBe('key-2');
  expect(reconnectWebDataClient).toHaveBeenLastCalledWith({ sessionKey: 'key-2' });
});

it('gets a new key once the gateway has refused the old one', async () => {
  await session.ensureDataSession();
  fetchMock.mockImplementation(reply({ sessionId: 'key-2' }));
  client.giveUp({ data: { reason: 'AUTH_FAILED', message: 'sessionKey=key-1 expired' } });
  expect(session.connectionState()).toBe('given-up');
  const line = logged.mock.lastCall?.[0];
  expect(line).toContain('result=halvo_auth_failed');
  expect(line).not.toContain('key-1');

  expect(await session.ensureDataSession()).toBe('key-2');
  expect(session.connectionState()).toBe('open');
});

it("doesn't count another user's connection as one of his own", async () => {
  let loginname = 'ann';
  window.zlobject = {
    shellreq: (command) => (command.includes('getuserinfo') ? JSON.stringify({ loginname }) : 'session'),
  };
  await session.ensureDataSession();
  loginname = 'bob';
  fetchMock.mockImplementationOnce(reply({}, 500)).mockImplementation(reply({ sessionId: 'key-2' }));
  await expect(session.ensureDataSession()).rejects.toThrow('missing sessionId');
  expect(session.connectionState()).toBe('given-up');
  await session.ensureDataSession();
  expect(session.connectionState()).toBe('open');
});
