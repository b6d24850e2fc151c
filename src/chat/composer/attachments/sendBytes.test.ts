// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { sendBytes, type StorageProvider } from './sendBytes';

const sent: { call: string; headers: Record<string, string>; body: unknown }[] = [];

class FakeRequest {
  status = 200;
  upload = {};
  onload = () => undefined;
  request = { call: '', headers: {} as Record<string, string>, body: undefined as unknown };

  open(method: string, address: string) {
    this.request.call = `${method} ${address}`;
  }
  setRequestHeader(name: string, value: string) {
    this.request.headers[name] = value;
  }
  send(body: unknown) {
    sent.push({ ...this.request, body });
    this.onload();
  }
}

beforeEach(() => {
  sent.length = 0;
  window.zlobject = { shellreq: () => 'secret' };
  vi.stubGlobal('XMLHttpRequest', FakeRequest);
});
afterEach(() => {
  vi.unstubAllGlobals();
  delete window.zlobject;
});

const openPage = (href: string) => {
  const { protocol, host, origin } = new URL(href);
  // Browsers give schemes of an app an origin, too.
  vi.stubGlobal('location', {
    href,
    protocol,
    host,
    origin: origin === 'null' ? `${protocol}//${host}` : origin,
  });
};

/** jsdom's files have no way to be read. */
const file = Object.assign(new File(['abc'], 'a.pdf'), { arrayBuffer: async () => new ArrayBuffer(3) });

const send = (provider: StorageProvider, presignedUrl: string) =>
  sendBytes(file, {
    provider,
    prepared: { presignedUrl },
    signal: new AbortController().signal,
    onPercent: () => undefined,
  });

const APP = 'orvexapp://localhost/app/';
const WEB = 'https://orvex.example/app/';

it.each<[string, StorageProvider, string, string, boolean]>([
  [
    APP,
    'orvex',
    'https://x.example/aggregation/api/orvex/1?a=b',
    'POST orvexapp://localhost/aggregation/api/orvex/1?a=b',
    true,
  ],
  [APP, 'orvex', 'https://x.example/other/1', 'POST https://x.example/other/1', false],
  [
    WEB,
    'orvex',
    'https://orvex.example/aggregation/api/orvex/1',
    'POST https://orvex.example/aggregation/api/orvex/1',
    true,
  ],
  [WEB, 'orvex', 'https://x.example/1', 'POST https://x.example/1', false],
  [WEB, 'cos', 'https://x.example/1?a=b', 'POST https://orvex.example/1?a=b', false],
  [WEB, 'azure', 'https://x.example/1', 'PUT https://x.example/1', false],
])('from %s %s sends %s', async (page, provider, target, call, showsSession) => {
  openPage(page);
  await send(provider, target);
  expect(sent).toMatchObject([{ call }]);
  expect('zolt.sessionid' in sent[0].headers).toBe(showsSession);
  expect(sent[0].body instanceof ArrayBuffer).toBe(page === APP && showsSession);
});

it.each(['ftp://x.example/1', 'https://user:word@x.example/1', 'javascript:alert(1)'])(
  'sends nothing to %s',
  async (target) => {
    openPage(WEB);
    await expect(send('minio', target)).rejects.toThrow('Invalid upload URL');
    expect(sent).toEqual([]);
  },
);
