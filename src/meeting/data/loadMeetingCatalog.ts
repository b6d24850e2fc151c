import type { MeetingCatalog } from '../records/normalizeMeetingCatalog';
import { getMeetingCacheEntry, isMeetingCacheEntryFresh, setMeetingCacheEntry } from './cache/meetingCache';
import { meetingCatalogKey, MEETING_STALE_TIMES } from './cache/meetingCacheKeys';
import { getCatalog } from './service/meetingLists';

/** What the lists can be narrowed down to, when it is known already. */
export function readMeetingCatalog(language: string): MeetingCatalog | undefined {
  const entry = getMeetingCacheEntry<MeetingCatalog>(meetingCatalogKey(language));
  return isMeetingCacheEntryFresh(entry) ? entry?.value : undefined;
}

export async function loadMeetingCatalog(language: string): Promise<MeetingCatalog> {
  const known = readMeetingCatalog(language);
  if (known) return known;
  const catalog = await getCatalog({ language });
  // One without types is of no use, and is asked for again.
  if (!catalog.types.length) return catalog;
  return setMeetingCacheEntry(meetingCatalogKey(language), catalog, {
    staleTimeMs: MEETING_STALE_TIMES.catalog,
    meta: { type: 'meeting-catalog' },
  });
}
