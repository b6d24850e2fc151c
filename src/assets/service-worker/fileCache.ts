import { CLIENT_BUILD, DRUMO_BUILD, HQFORMAT_BUILD } from '../builds';

const FAMILY = 'webdataclient-cache-';
const CACHE_NAME = `${FAMILY}versioned-v${CLIENT_BUILD}`;
const PRECACHE_FILES = [
  `drumo/${DRUMO_BUILD}/wasm/Drumo2.wasm`,
  `drumo/${DRUMO_BUILD}/wasm/Drumo2.js`,
  `hqformat/${HQFORMAT_BUILD}/wasm/HQFormatWasm.wasm`,
  `hqformat/${HQFORMAT_BUILD}/wasm/HQFormatWasm.js`,
  `hqformat/${HQFORMAT_BUILD}/config/CodeCategory.dat`,
  `hqformat/${HQFORMAT_BUILD}/config/FieldDefConfig.json`,
  `hqformat/${HQFORMAT_BUILD}/config/FormatColumn.dat`,
];
/** Worker scripts always come from the network, whatever the caches hold. */
const WORKER_SCRIPT = /[Ww]orker\.js/;

/** What the cache needs of the service worker's global scope. */
export interface CacheScope {
  registration: { scope: string };
  caches: CacheStorage;
  fetch: typeof fetch;
  skipWaiting(): Promise<void>;
}

interface Client {
  postMessage(message: unknown): void;
}

/** Some servers answer with their start page for a file that isn't there, or not yet. */
const isPage = ({ headers }: Response) => /^text\/html/i.test(headers.get('content-type') ?? '');

const log = (...parts: unknown[]) => console.log('[SW]', ...parts);
const fail = (...parts: unknown[]) => console.error('[SW]', ...parts);
const messageOf = (error: unknown) => (error instanceof Error ? error.message : String(error));

/** Keeps the compiled modules and configuration of the market-data workers on the device. */
export function createFileCache(scope: CacheScope) {
  const { caches } = scope;

  log('Service Worker script loaded');
  log('Cache name:', CACHE_NAME);
  log('Cache files count:', PRECACHE_FILES.length);

  /** Never fails: a file that can't be had now is cached when a worker first loads it. */
  async function install(): Promise<void> {
    log('Installing Service Worker...');
    log('Cache name:', CACHE_NAME);
    const addresses = PRECACHE_FILES.map((path) => new URL(path, scope.registration.scope).href);
    log('Scope:', scope.registration.scope);
    log('Caching resources:', addresses.length, 'files');
    log('First file URL example:', addresses[0]);
    try {
      const cache = await caches.open(CACHE_NAME);
      await cache.addAll(addresses);
      log('✅ All resources cached successfully');
    } catch (error) {
      fail('❌ Cache failed:', error);
      log('🔍 Testing each file individually...');
      addresses.forEach((address) => void test(address));
    }
  }

  async function test(address: string): Promise<void> {
    try {
      const { ok, status } = await scope.fetch(address);
      if (ok) log(`✅ File OK: ${address}`);
      else fail(`❌ File not accessible: ${address} (${status})`);
    } catch (error) {
      fail(`❌ Fetch failed: ${address}`, error);
    }
  }

  async function activate(): Promise<void> {
    log('Activating Service Worker...');
    const old = (await caches.keys()).filter((name) => name.startsWith(FAMILY) && name !== CACHE_NAME);
    await Promise.all(
      old.map((name) => {
        log('🗑️ Deleting old cache:', name);
        return caches.delete(name);
      }),
    );
    log('✅ Activated');
  }

  /** Undefined for a request that the browser loads as usual. */
  function answer(request: Request): Promise<Response> | undefined {
    const path = new URL(request.url).pathname;
    if (WORKER_SCRIPT.test(path) || !PRECACHE_FILES.some((file) => path.endsWith(file))) return undefined;
    return load(request, path);
  }

  async function load(request: Request, path: string): Promise<Response> {
    const kept = await caches.match(request);
    if (kept && !isPage(kept)) {
      log('✅ Cache hit:', path);
      return kept;
    }
    log('🌐 Cache miss, fetching from network:', path);
    try {
      const response = await scope.fetch(request);
      if (response.status !== 200 || response.type === 'error') {
        fail('❌ Network fetch failed:', path, 'status:', response.status);
      } else if (!isPage(response)) void keep(request, response.clone(), path);
      return response;
    } catch (error) {
      fail('❌ Fetch error for', path, ':', error);
      throw error;
    }
  }

  async function keep(request: Request, response: Response, path: string): Promise<void> {
    try {
      const cache = await caches.open(CACHE_NAME);
      await cache.put(request, response);
      log('💾 Cached from network:', path);
    } catch (error) {
      fail('❌ Cache failed:', error);
    }
  }

  async function receive(message: unknown, reply: Client | undefined): Promise<void> {
    log('Message received:', message);
    switch ((message as { type?: unknown } | null)?.type) {
      case 'SKIP_WAITING':
        log('Skipping waiting, activating immediately...');
        return scope.skipWaiting();
      case 'CLEAR_CACHE':
        log('Clearing cache...');
        try {
          await caches.delete(CACHE_NAME);
          log('✅ Cache cleared');
          reply?.postMessage({ type: 'CACHE_CLEARED' });
        } catch (error) {
          fail('❌ Clear cache failed:', error);
          reply?.postMessage({ type: 'CACHE_CLEAR_ERROR', error: messageOf(error) });
        }
        return;
      case 'GET_CACHE_STATS':
        log('Getting cache stats...');
        try {
          const cache = await caches.open(CACHE_NAME);
          const cacheFiles = (await cache.keys()).map(({ url }) => url);
          log('Cache stats:', cacheFiles.length, 'files');
          reply?.postMessage({ type: 'CACHE_STATS', fileCount: cacheFiles.length, cacheFiles });
        } catch (error) {
          fail('❌ Get cache stats failed:', error);
          reply?.postMessage({ type: 'CACHE_STATS_ERROR', error: messageOf(error) });
        }
    }
  }

  return { install, activate, answer, receive };
}
