import type { Meeting } from '../../records/Meeting';
import {
  getMeetingCacheEntry,
  invalidateMeetingCacheKey,
  isMeetingCacheEntryFresh,
  type MeetingCacheEntry,
  meetingCacheRevision,
  setMeetingCacheEntry,
  shareMeetingRequest,
} from '../cache/meetingCache';
import {
  drawerMineKey,
  MEETING_STALE_TIMES,
  meetingListKey,
  normalizeMeetingListQuery,
} from '../cache/meetingCacheKeys';
import { fetchEveryPage } from './fetchMeetingListPage';
import { getMeetingListCacheStatus } from './meetingListCache';
import { type MeetingListResult, wholeSnapshot, toListResult } from './MeetingListSnapshot';

interface DrawerMineValue {
  records: Meeting[];
  relationVersion: number;
}

const RELATION_VERSION = 1;

const plainMine = (language: string) => normalizeMeetingListQuery({ scope: 'mine', language });

function entryOf(language: string): MeetingCacheEntry<DrawerMineValue> | undefined {
  return getMeetingCacheEntry<DrawerMineValue>(drawerMineKey(language));
}

/** The user's relations to meetings as the service lists them, without favourites. */
export function loadDrawerMineList(
  language: string,
  { force = false }: { force?: boolean } = {},
): Promise<MeetingListResult> {
  const query = plainMine(language);
  const key = drawerMineKey(language);
  if (force) {
    invalidateMeetingCacheKey(key);
    invalidateMeetingCacheKey(meetingListKey(query));
  }
  return shareMeetingRequest(key, async () => {
    const revision = meetingCacheRevision(key);
    const result = await fetchEveryPage(query);
    if (meetingCacheRevision(key) !== revision) {
      const newer = entryOf(language);
      return newer ? toListResult(wholeSnapshot(newer.value.records), query) : loadDrawerMineList(language);
    }
    const value: DrawerMineValue = { records: result.list, relationVersion: RELATION_VERSION };
    setMeetingCacheEntry(key, value, {
      staleTimeMs: MEETING_STALE_TIMES.userList,
      meta: { type: 'meeting-list', scope: 'mine', complete: true },
    });
    return result;
  });
}

export function getDrawerMineCacheStatus(language: string): {
  entry?: MeetingCacheEntry<{ records: Meeting[] }>;
  fresh: boolean;
} {
  const entry = entryOf(language);
  if (!entry) return getMeetingListCacheStatus(plainMine(language));
  return {
    entry,
    fresh: isMeetingCacheEntryFresh(entry) && entry.value.relationVersion === RELATION_VERSION,
  };
}
