// @vitest-environment jsdom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { identityHash } from '~/app/base/text/identityHash';
import { meetingService } from '../meetingService.fixture';
import {
  getMeetingCacheEntry,
  isMeetingCacheEntryFresh,
  meetingCacheRevision,
  setMeetingCacheEntry,
  shareMeetingRequest,
} from './meetingCache';
import {
  invalidateMeetingDetail,
  invalidateMeetingLists,
  patchMeetingInLists,
} from './meetingCacheInvalidation';
import { meetingListKey } from './meetingCacheKeys';

const KEY = 'ZoltSearch.MobileWeb.Meeting:list-cache-v1';

let service: ReturnType<typeof meetingService>;
let users = 0;

beforeEach(() => {
  vi.useFakeTimers();
  service = meetingService();
  // Everybody begins with an empty cache.
  service.phone.userid = `user ${(users += 1)}`;
});
afterEach(() => {
  service.close();
  vi.useRealTimers();
});

type Scope = 'all' | 'mine' | 'ai' | 'uploads';
const keep = (scope: Scope, keyword = '', records: object[] = []) => {
  const key = meetingListKey({ scope, keyword });
  setMeetingCacheEntry(key, { records }, { meta: { type: 'meeting-list', scope, complete: true } });
  vi.advanceTimersByTime(1);
  return key;
};
const detailMeta = (meetingId: string, language = 'zh-CN') =>
  ({ type: 'meeting-detail', meetingId, language }) as const;
const isKept = (key: string) => getMeetingCacheEntry(key) !== undefined;
const stored = () => JSON.parse(service.phone.storage[KEY]) as { entries: { key: string }[] };

it('keeps 24 entries, and on the phone the last 8 lists', () => {
  const keys = Array.from({ length: 22 }, (_, index) => keep('all', `${index}`));
  setMeetingCacheEntry('meeting:detail:1', {}, { meta: detailMeta('1') });
  isKept(keys[0]);
  keep('all', 'more');
  keep('all', 'most');
  expect([keys[0], keys[1], keys[2]].map(isKept)).toEqual([true, false, true]);
  vi.runAllTimers();
  expect(stored().entries).toHaveLength(8);
  expect(stored().entries.every(({ key }) => key.startsWith('meeting:list:'))).toBe(true);
});

it('stores no list that the phone couldn’t take', () => {
  const rows = (count: number) => Array.from({ length: count }, (_, id) => ({ id, text: 'x'.repeat(1000) }));
  const small = keep('all', '', rows(50));
  keep('mine', '', rows(2000));
  vi.runAllTimers();
  expect(stored().entries.map(({ key }) => key)).toEqual([small]);
});

it('shows nobody what belongs to another user', async () => {
  const [first, list] = [service.phone.userid, keep('mine')];
  setMeetingCacheEntry('detail', {}, { meta: detailMeta('1') });
  setMeetingCacheEntry('catalog', {}, { meta: { type: 'meeting-catalog' } });
  const revision = meetingCacheRevision('x');
  const running = shareMeetingRequest('x', async () => 'first');
  vi.runAllTimers();
  service.phone.userid = `${first} b`;
  expect(meetingCacheRevision('x')).not.toBe(revision);
  expect([list, 'detail', 'catalog'].map(isKept)).toEqual([false, false, true]);
  expect(await shareMeetingRequest('x', async () => 'second')).toBe('second');
  expect(await running).toBe('first');
  service.phone.userid = first;
  expect(isKept(list)).toBe(true);
});

it.each([
  ['one', true],
  ['another', false],
])('reads lists of the older form of session "%s"', (session, isRead) => {
  const key = meetingListKey({ scope: 'mine' });
  const entries = [{ key, entry: { value: { records: [] }, fetchedAt: 0, lastAccessedAt: 0 } }];
  service.phone.storage[KEY] = JSON.stringify({ version: 1, session: identityHash(session), entries });
  expect(isKept(key)).toBe(isRead);
});

it('takes over what another page of the phone has changed', () => {
  const [mine, all] = [keep('mine'), keep('all')];
  // Too long to be stored, it is this page's alone.
  const long = keep('all', 'long', [{ text: 'x'.repeat(1_000_000) }]);
  vi.runAllTimers();
  const { entries, ...rest } = stored();
  service.phone.storage[KEY] = JSON.stringify({ ...rest, entries: entries.filter(({ key }) => key === all) });
  window.dispatchEvent(new Event('orvex:page-visible'));
  expect([mine, all, long].map(isKept)).toEqual([false, true, true]);
});

it('is fresh until its time is over', () => {
  const entry = { fetchedAt: 1000, staleTimeMs: 50 };
  expect([1049, 1050].map((now) => isMeetingCacheEntryFresh(entry, now))).toEqual([true, false]);
  expect(isMeetingCacheEntryFresh({ fetchedAt: 1000 }, 1000)).toBe(false);
});

describe('a change', () => {
  it('drops the lists that it touches and tells the phone', () => {
    const postMessage = vi.fn();
    window.webkit = { messageHandlers: { orvexAssistantDrawer: { postMessage } } };
    const keys = (['ai', 'mine', 'all'] as const).map((scope) => keep(scope));
    const revision = meetingCacheRevision();
    invalidateMeetingLists(['ai']);
    delete window.webkit;
    expect(keys.map(isKept)).toEqual([false, false, true]);
    expect(meetingCacheRevision()).not.toBe(revision);
    expect(postMessage).toHaveBeenCalledWith({ action: 'invalidate-meeting-cache', scopes: ['ai', 'mine'] });
    invalidateMeetingLists();
    expect(isKept(keys[2])).toBe(false);
  });

  it('reaches a detail in one language or in all', () => {
    const set = (language: string) =>
      setMeetingCacheEntry(language, {}, { meta: detailMeta('live:1', language) });
    ['zh-CN', 'en-US'].forEach(set);
    invalidateMeetingDetail('live:1', 'en-US');
    expect(['zh-CN', 'en-US'].map(isKept)).toEqual([true, false]);
    invalidateMeetingDetail('live:1');
    expect(isKept('zh-CN')).toBe(false);
  });

  it('of a star reaches every list with the meeting', () => {
    const [one, other] = [
      keep('all', '', [{ id: 'live:12' }, { id: 'live:1' }]),
      keep('mine', '', [{ id: 'live:1' }]),
    ];
    const before = getMeetingCacheEntry(other)?.value;
    patchMeetingInLists({ liveId: 12, isFavorite: true });
    expect(getMeetingCacheEntry(one)?.value).toEqual({
      records: [{ id: 'live:12', liveId: 12, isFavorite: true }, { id: 'live:1' }],
    });
    expect(getMeetingCacheEntry(other)?.value).toBe(before);
  });
});
