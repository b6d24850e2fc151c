import { createFileCache, type CacheScope } from './fileCache';

/** The page's type library doesn't know this scope. */
interface ServiceWorkerScope extends CacheScope {
  addEventListener(type: string, listener: (event: ServiceWorkerEvent) => void): void;
}
interface ServiceWorkerEvent {
  request: Request;
  data: unknown;
  ports?: readonly MessagePort[];
  waitUntil(work: Promise<unknown>): void;
  respondWith(response: Promise<Response>): void;
}

const scope = globalThis as unknown as ServiceWorkerScope;
const cache = createFileCache(scope);

scope.addEventListener('install', (event) => event.waitUntil(cache.install()));
scope.addEventListener('activate', (event) => event.waitUntil(cache.activate()));
scope.addEventListener('fetch', (event) => {
  const answer = cache.answer(event.request);
  if (answer) event.respondWith(answer);
});
scope.addEventListener('message', (event) => event.waitUntil(cache.receive(event.data, event.ports?.[0])));
