// @vitest-environment jsdom
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { currentWorkIdentity, resetWorkIdentity } from './workIdentity';
import {
  getWorkCache,
  invalidateAfterWrite,
  invalidateNavigationEntries,
  loadCacheEntry,
  seedCacheEntry,
  type WorkCache,
} from './workRequestCache';

let cache: WorkCache;
const stale = () => [...cache.entries].filter(([, entry]) => entry.stale).map(([key]) => key);

beforeEach(() => {
  resetWorkIdentity();
  cache = getWorkCache(new Map());
});

/** A load that ends when the test says so. */
function held() {
  const ends: ((value: unknown) => void)[] = [];
  const load = vi.fn(() => new Promise<unknown>((resolve) => void ends.push(resolve)));
  return { load, end: async (value: unknown) => (await vi.waitUntil(() => ends.shift()))(value) };
}

describe('one load per key', () => {
  it('shares the running load, and one more follows for all who insist', async () => {
    const { load, end } = held();
    const first = loadCacheEntry(cache, 'a', load);
    const same = loadCacheEntry(cache, 'a', load);
    const forced = [loadCacheEntry(cache, 'a', load, true), loadCacheEntry(cache, 'a', load, true)];
    await end(1);
    await end(2);
    expect(await Promise.all([first, same, ...forced])).toEqual([1, 1, 2, 2]);
    expect(load).toHaveBeenCalledTimes(2);
    expect(await loadCacheEntry(cache, 'a', load)).toBe(2);
  });

  it('keeps what is there beside a failure', async () => {
    seedCacheEntry(cache, 'a', [1]);
    await loadCacheEntry(cache, 'a', () => Promise.reject(new Error('no')), true);
    expect(cache.entries.get('a')).toMatchObject({ data: [1], loading: false, error: { message: 'no' } });
  });

  it('drops what comes for a user who has left', async () => {
    const { load, end } = held();
    const { signal } = currentWorkIdentity();
    const answer = loadCacheEntry(cache, 'a', load);
    resetWorkIdentity();
    await end('secret');
    expect(await answer).toBeUndefined();
    expect(signal.aborted).toBe(true);
    expect(cache.entries.get('a')?.data).toBeNull();
  });

  it('loads a list again that a write has met on its way', async () => {
    const { load, end } = held();
    const answer = loadCacheEntry(cache, 'navigation:projects', load);
    invalidateNavigationEntries();
    await end(1);
    await answer;
    expect(stale()).toEqual(['navigation:projects']);
  });
});

describe('a write outdates what could show it', () => {
  const [own, other, lists] = ['ledger:p 1', 'ledger:p2', ['navigation:projects', 'projects']];
  beforeEach(() => {
    for (const key of lists) seedCacheEntry(cache, key, []);
    seedCacheEntry(cache, own, { group_chats: [{ id: 'c1' }] });
    seedCacheEntry(cache, other, { group_chats: [{ group_chat_id: 'c2' }] });
  });

  it.each<[string, string, object | undefined, string[]]>([
    ['renaming a project', '/projects/p%201/rename', undefined, [...lists, own]],
    ['creating one', '/projects', { name: 'x' }, lists],
    ['an action in a project', '/ledger-actions', { project_id: 'p2' }, [...lists, other]],
    ['renaming a chat that a ledger lists', '/group-chats/c2/rename', undefined, [...lists, other]],
    ['renaming a chat that none lists', '/group-chats/c9/rename', undefined, [...lists, own, other]],
    ['a message', '/group-chats/c1/messages', {}, []],
  ])('%s', (_name, path, body, expected) => {
    invalidateAfterWrite('POST', path, body);
    expect(stale().sort()).toEqual([...expected].sort());
  });
});
