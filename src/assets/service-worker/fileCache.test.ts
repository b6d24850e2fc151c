import { beforeEach, expect, it, vi } from 'vitest';
import { createFileCache } from './fileCache';

const ASSETS = 'https://host/app/assets/';
const NAME = 'webdataclient-cache-versioned-v20260813143111';
const CODEC = `${ASSETS}drumo/20260813143059/wasm/Drumo2.wasm`;

/** The browser's caches, as far as one page's worth of files needs them. */
function browserCaches() {
  const stores = new Map<string, Map<string, Response>>();
  const open = async (name: string) => {
    const store = stores.get(name) ?? new Map<string, Response>();
    stores.set(name, store);
    return {
      put: async (request: Request, response: Response) => void store.set(request.url, response),
      keys: async () => Array.from(store.keys(), (url) => ({ url })),
      addAll: async (urls: string[]) => {
        const found = await Promise.all(urls.map((url) => network(url)));
        if (found.some(({ ok }) => !ok)) throw new TypeError('not all files answered');
        urls.forEach((url, index) => store.set(url, found[index]));
      },
    };
  };
  return {
    stores,
    open,
    keys: async () => Array.from(stores.keys()),
    delete: async (name: string) => stores.delete(name),
    match: async ({ url }: Request) => Array.from(stores.values(), (store) => store.get(url)).find(Boolean),
  };
}

const network = vi.fn<(request: Request | string) => Promise<Response>>();
let caches: ReturnType<typeof browserCaches>;
let cache: ReturnType<typeof createFileCache>;

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  vi.spyOn(console, 'error').mockImplementation(() => {});
  network.mockReset().mockImplementation(async () => new Response('bytes'));
  caches = browserCaches();
  cache = createFileCache({
    registration: { scope: ASSETS },
    caches: caches as unknown as CacheStorage,
    fetch: network as typeof fetch,
    skipWaiting: async () => {},
  });
});

async function ask(type: string) {
  const postMessage = vi.fn();
  await cache.receive({ type }, { postMessage });
  return postMessage.mock.calls[0][0] as unknown;
}

it('stores its seven files at install and then answers without the network', async () => {
  await cache.install();
  expect(await ask('GET_CACHE_STATS')).toMatchObject({ type: 'CACHE_STATS', fileCount: 7 });
  network.mockRejectedValue(new TypeError('offline'));
  expect(await (await cache.answer(new Request(CODEC)))?.text()).toBe('bytes');
});

it('installs with a file missing, and caches each file when it is first loaded', async () => {
  network.mockResolvedValueOnce(new Response('', { status: 404 }));
  await cache.install();
  expect(await ask('GET_CACHE_STATS')).toMatchObject({ fileCount: 0 });

  network.mockResolvedValueOnce(new Response('gone', { status: 404 }));
  expect((await cache.answer(new Request(CODEC)))?.status).toBe(404);
  expect(await ask('GET_CACHE_STATS')).toMatchObject({ fileCount: 0 });

  await cache.answer(new Request(CODEC));
  expect(await ask('GET_CACHE_STATS')).toEqual({ type: 'CACHE_STATS', fileCount: 1, cacheFiles: [CODEC] });
  expect(await ask('CLEAR_CACHE')).toEqual({ type: 'CACHE_CLEARED' });
  expect(caches.stores.has(NAME)).toBe(false);
});

it('never takes a start page for a file, which some servers send for what is missing', async () => {
  const page = () => new Response('<!doctype html>', { headers: { 'content-type': 'text/html' } });
  network.mockImplementation(async () => page());
  await cache.install();
  await cache.answer(new Request(CODEC));
  network.mockImplementation(async () => new Response('bytes'));
  expect(await (await cache.answer(new Request(CODEC)))?.text()).toBe('bytes');
});

it.each([
  'drumo/20260813143059/drumo-web-worker.js',
  'drumo/20260903163051/wasm/Drumo2.wasm',
  'webdataclient/20260813143111/webdataclient.umd.js',
])('leaves %s to the browser', (path) => {
  expect(cache.answer(new Request(ASSETS + path))).toBeUndefined();
});

it('drops the caches of other builds and no others', async () => {
  await Promise.all([NAME, 'webdataclient-cache-versioned-v1', 'pictures'].map(caches.open));
  await cache.activate();
  expect(await caches.keys()).toEqual([NAME, 'pictures']);
});
