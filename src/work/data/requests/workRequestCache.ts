import { listOf, recordOf, textOf } from '~/app/base/records/read';
import type { ScopeMap } from '../scope/workScope';
import { assertWorkIdentity, currentWorkIdentity } from './workIdentity';

export interface CacheEntry<Data = unknown> {
  /** Null before the first load. */
  data: Data | null;
  /** There is nothing to show yet. */
  loading: boolean;
  error: unknown;
  /** A write has outdated it. */
  stale?: boolean;
  updatedAt?: number;
  /** The load on its way. */
  promise?: Promise<unknown>;
  /** The one that follows it. */
  trailing?: Promise<unknown>;
  /** What the load on its way has become. */
  completed?: CacheEntry;
  navigationInvalidated?: boolean;
}

export interface WorkCache {
  generation: number;
  entries: Map<string, CacheEntry>;
  listeners: Set<(key: string) => void>;
}

export const EMPTY_CACHE_ENTRY: CacheEntry<never> = Object.freeze({ data: null, loading: true, error: null });
export const CACHE_STALE_MS = 30_000;

const caches = new WeakMap<ScopeMap, WorkCache>();
let lastGeneration = -1;
/** Those of the present generation: writes reach all of them. */
let live = new Set<WorkCache>();

export function getWorkCache(scope: ScopeMap): WorkCache {
  const { generation } = currentWorkIdentity();
  if (generation !== lastGeneration) {
    lastGeneration = generation;
    live = new Set();
  }
  let cache = caches.get(scope);
  if (cache?.generation !== generation) {
    cache = { generation, entries: new Map(), listeners: new Set() };
    caches.set(scope, cache);
  }
  live.add(cache);
  return cache;
}

function put(cache: WorkCache, key: string, entry: CacheEntry): void {
  cache.entries.set(key, entry);
  for (const listener of cache.listeners) listener(key);
}

/** What is there stays and loads again as soon as somebody looks at it. A load on its way no longer lands. */
const outdate = (cache: WorkCache, key: string, { data, updatedAt }: CacheEntry) =>
  put(cache, key, { data, loading: false, error: null, stale: true, updatedAt });

/** One load per key for all who ask; never rejects, the entry tells of a failure. `force` loads after the running one. */
export function loadCacheEntry(
  cache: WorkCache,
  key: string,
  fetcher: () => Promise<unknown>,
  force = false,
): Promise<unknown> {
  const entry = cache.entries.get(key);
  if (entry?.promise) {
    if (!force) return entry.promise;
    entry.trailing ??= entry.promise.then(() => {
      const current = cache.entries.get(key);
      return current && current === entry.completed
        ? loadCacheEntry(cache, key, fetcher, true)
        : (current?.data ?? undefined);
    });
    return entry.trailing;
  }
  if (entry && !force) return Promise.resolve(entry.data);

  const identity = currentWorkIdentity();
  const data = entry?.data ?? null;
  const flight: CacheEntry = { data, loading: data === null, error: null };
  const complete = (outcome: Pick<CacheEntry, 'data' | 'error'>) => {
    if (cache.entries.get(key) !== flight) return;
    const stale = flight.navigationInvalidated;
    flight.completed = { ...outcome, loading: false, updatedAt: Date.now(), ...(stale && { stale }) };
    put(cache, key, flight.completed);
  };
  flight.promise = Promise.resolve()
    .then(fetcher)
    .then(
      (result) => {
        assertWorkIdentity(identity);
        complete({ data: result, error: null });
        return result;
      },
      (error: unknown) => {
        if (!identity.signal.aborted) complete({ data, error });
      },
    )
    // The user has changed: this entry belongs to nobody any more.
    .catch(() => undefined);
  put(cache, key, flight);
  return flight.promise;
}

const isSameList = (one: unknown, other: unknown) =>
  one === other ||
  (Array.isArray(one) &&
    Array.isArray(other) &&
    one.length === other.length &&
    one.every((item, index) => item === other[index]));

/** For data that somebody else has loaded. */
export function seedCacheEntry(cache: WorkCache, key: string, data: unknown): void {
  const entry = cache.entries.get(key);
  if (entry?.promise || (entry && isSameList(entry.data, data))) return;
  put(cache, key, { data, loading: false, error: null, updatedAt: Date.now() });
}

function outdateAll(cache: WorkCache, prefix: string): void {
  for (const [key, entry] of cache.entries) {
    if (!key.startsWith(prefix)) continue;
    if (entry.promise) entry.navigationInvalidated = true;
    else outdate(cache, key, entry);
  }
}

export function invalidateNavigationEntries(): void {
  for (const cache of live) outdateAll(cache, 'navigation:');
}

/** Rows of all lists say how much is unread. */
export function invalidateReadMarks(): void {
  for (const cache of live) {
    outdateAll(cache, 'navigation:');
    outdateAll(cache, 'ledger:');
  }
}

const PROJECT_WRITE = /^\/projects\/([^/]+)\/(?:rename|delete|settings|members|pin|unpin)$/;
const CHAT_WRITE = /^\/group-chats\/([^/]+)\/(?:rename|delete|pin|unpin)$/;
const CREATIONS = ['/projects', '/projects/draft'];
const OTHER_WRITES = ['/group-chats', '/ledger-actions'];

const listsChat = (ledger: unknown, chatId: string) =>
  listOf(recordOf(ledger).group_chats).some((chat) => {
    const { group_chat_id, id } = recordOf(chat);
    return textOf(group_chat_id ?? id) === chatId;
  });

/** After a write whatever list could show it is out of date. */
export function invalidateAfterWrite(method: string, path: string, body?: unknown): void {
  if (method === 'GET') return;
  const [, writtenProject] = PROJECT_WRITE.exec(path) ?? [];
  const [, writtenChat] = CHAT_WRITE.exec(path) ?? [];
  const isCreation = CREATIONS.includes(path);
  if (!writtenProject && !writtenChat && !isCreation && !OTHER_WRITES.includes(path)) return;
  const projectId = writtenProject ? decodeURIComponent(writtenProject) : textOf(recordOf(body).project_id);
  for (const cache of live) {
    const ledgers = [...cache.entries.keys()].filter((key) => key.startsWith('ledger:'));
    const ofChat = writtenChat
      ? ledgers.filter((key) => listsChat(cache.entries.get(key)?.data, decodeURIComponent(writtenChat)))
      : [];
    outdateAll(cache, 'navigation:');
    const affected = projectId ? [`ledger:${projectId}`] : ofChat.length ? ofChat : ledgers;
    for (const key of ['projects', ...(isCreation ? [] : affected)]) {
      const entry = cache.entries.get(key);
      if (entry) outdate(cache, key, entry);
    }
  }
}
