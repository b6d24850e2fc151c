// @vitest-environment jsdom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { watchAccount } from './accountScope';
import { setAgentIdSource } from './requestHeaders';
import { request, requestFile, requestGet, requestOther } from './requestLayer';

const fetchMock = vi.fn<typeof fetch>();
const reply = (body: unknown, status = 200) =>
  Promise.resolve(new Response(typeof body === 'string' ? body : JSON.stringify(body), { status }));
const sent = (index = 0) => {
  const [url, init] = fetchMock.mock.calls[index];
  return { ...init, url, headers: init?.headers as Record<string, string> | undefined };
};

beforeEach(() => {
  vi.stubGlobal('fetch', fetchMock);
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  window.history.replaceState(null, '', '/?zolt.sessionid=s1');
  fetchMock.mockReset().mockImplementation(() => reply({ code: 0 }));
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  delete window.controller;
  delete window.zlobject;
});

describe('request', () => {
  it('sends the session with parameters, and only then', async () => {
    await request({
      url: '/api/x',
      method: 'POST',
      params: {},
      headers: { 'Content-Type': 'a', zoltsessionid: 'b' },
    });
    expect(sent()).toMatchObject({ url: '/aggregation/api/x', body: '{}' });
    expect(sent().headers).toEqual({
      'Content-Type': 'a',
      terminaltype: '10048',
      'zolt.sessionid': 's1',
      zoltsessionid: 's1',
      agentsessionid: 's1',
      userToken: '',
    });
    await request({ url: '/api/x', urlKind: 'opaque', headers: { own: '1' } });
    expect(sent(1)).toMatchObject({ url: '/api/x', headers: { own: '1' } });
    expect(sent(1).headers).not.toHaveProperty('zoltsessionid');
  });

  it('swallows a failure unless told otherwise', async () => {
    fetchMock.mockImplementation(() => reply({ message: 'broken' }, 500));
    expect(await request({ url: '/x' })).toBeUndefined();
    await expect(request({ url: '/x', swallowHttpError: false })).rejects.toEqual({
      status: 500,
      message: 'broken',
      body: { message: 'broken' },
    });
  });
});

describe('requestGet', () => {
  it('writes parameters into the query', async () => {
    await requestGet({
      url: '/api/x?a=1',
      params: { n: 1, empty: '', nothing: null, time: '9:30 +1', no: false },
    });
    expect(sent().url).toBe('/aggregation/api/x?a=1&n=1&time=9:30+%2B1&no=false');
    expect(sent().credentials).toBe('include');
  });

  it('fails with the status and logs the address without its query', async () => {
    fetchMock.mockImplementation(() => reply('no JSON', 403));
    await expect(requestGet({ url: '/x', params: { token: 'secret' } })).rejects.toBe(403);
    await expect(requestGet({ url: '/x', includeErrorBody: true })).rejects.toEqual({
      status: 403,
      body: null,
    });
    const logged = JSON.stringify(vi.mocked(console.log).mock.calls);
    expect(logged).toContain('"url":"/x"');
    expect(logged).not.toContain('secret');
  });

  it('repeats a read with the renewed session, and no write', async () => {
    vi.useFakeTimers();
    let session = 'old';
    window.zlobject = {
      shellreq: (command) => (command.includes('getsessionid') ? session : '{}'),
      refreshSession: () => {
        session = 'new';
      },
    };
    fetchMock.mockImplementation((_url, init) =>
      reply({ code: new Headers(init?.headers).get('zoltsessionid') === 'new' ? 0 : 10010 }),
    );
    expect(await requestOther({ url: '/x', method: 'POST' })).toEqual({ code: 10010 });
    const read = requestGet({ url: '/x' });
    await vi.advanceTimersByTimeAsync(2500);
    expect(await read).toEqual({ code: 0 });
    expect(fetchMock).toHaveBeenCalledTimes(3);
  });
});

it('writes nothing for a user who has come without a word', async () => {
  let user = 'ann';
  window.zlobject = { shellreq: () => JSON.stringify({ loginname: user }) };
  const unwatch = watchAccount(() => undefined);
  user = 'bob';
  const write = { url: '/x', method: 'POST' };
  await expect(requestOther(write)).rejects.toThrow('Account scope changed');
  expect(fetchMock).not.toHaveBeenCalled();
  // By now the screens know.
  await requestOther(write);
  expect(fetchMock).toHaveBeenCalledOnce();
  unwatch();
});

describe('requestOther', () => {
  it('keeps every further try apart from a read that hangs', async () => {
    fetchMock.mockImplementationOnce(() => new Promise(() => {}));
    void requestGet({ url: '/hanging' });
    await requestGet({ url: '/hanging' });
    await requestGet({ url: '/hanging' });
    expect([sent().cache, sent(1).cache, sent(2).cache]).toEqual([undefined, 'no-store', 'no-store']);
  });

  it('names agent and language', async () => {
    setAgentIdSource(() => 'agent-1');
    await requestOther({ url: '/x', method: 'POST', params: 'text as it is', language: 'EN' });
    expect(sent().body).toBe('text as it is');
    expect(sent().headers).toMatchObject({
      terminal_type: 'pelmo',
      'X-A2A-Agent-ID': 'agent-1',
      'x-language': 'en',
      'zolt-language': 'en-US',
    });
  });

  it('accepts an empty reply where one is expected', async () => {
    fetchMock.mockImplementation(() => reply(' \n'));
    expect(await requestOther({ url: '/x', allowEmptyBody: true })).toEqual({ success: true });
  });

  it.each([
    ['{"code":7}', { code: 7 }],
    ['plain', 'plain'],
    ['', undefined],
  ])('hands over the refused body %j', async (responseText, responseData) => {
    fetchMock.mockImplementation(() => reply(responseText, 403));
    const call = requestOther({ url: '/x', method: 'POST', includeErrorBody: true });
    await expect(call).rejects.toMatchObject({
      message: 'HTTP_403',
      statusCode: 403,
      responseText,
      responseData,
    });
  });

  it.each(['page', 'caller', 'page, before the call'])('is aborted by the %s', async (who) => {
    const controllers = { page: new AbortController(), caller: new AbortController() };
    window.controller = controllers.page;
    fetchMock.mockImplementation(
      (_url, init) =>
        new Promise((_resolve, reject) => {
          const fail = () => reject(new DOMException('', 'AbortError'));
          if (init?.signal?.aborted) fail();
          init?.signal?.addEventListener('abort', fail);
        }),
    );
    if (who.includes('before')) controllers.page.abort();
    const call = requestOther({ url: '/x', signal: controllers.caller.signal });
    controllers[who === 'caller' ? 'caller' : 'page'].abort();
    await expect(call).rejects.toMatchObject({ name: 'AbortError' });
  });
});

it('requestFile resolves with the file or with the reason', async () => {
  expect(await requestFile({ url: '/x' })).toMatchObject({ size: 10 });
  fetchMock.mockImplementation(() => reply('', 404));
  expect(await requestFile({ url: '/x' })).toEqual({ err: 404 });
});

it('requestFile takes no word of an expired session for the file', async () => {
  const expired = { code: 10010 };
  fetchMock.mockImplementation(async () => Response.json(expired));
  expect(await requestFile({ url: '/x' })).toEqual({ err: expired });
});
