import { beijingToday } from '../../records/beijingTime';
import { isCountedFromToday } from '../../records/meetingQueries';
import {
  getMeetingCacheEntry,
  isMeetingCacheEntryFresh,
  type MeetingCacheEntry,
  setMeetingCacheEntry,
} from '../cache/meetingCache';
import {
  MEETING_STALE_TIMES,
  meetingListKey,
  type MeetingListQuery,
  type MeetingListQueryOptions,
  normalizeMeetingListQuery,
  staleTimeForScope,
} from '../cache/meetingCacheKeys';
import { recordListMarks } from '../cache/meetingCalendarMarks';
import { isDynamicQuery } from './fetchMeetingListPage';
import type { MeetingListSnapshot } from './MeetingListSnapshot';
import { hasTimeFilter, SNAPSHOT_VERSIONS, wholeListQuery, withinDays } from './ownSnapshots';

export interface MeetingListCacheStatus {
  entry?: MeetingCacheEntry<MeetingListSnapshot>;
  fresh: boolean;
  /** Nothing is left to be paged in. */
  complete: boolean;
  /** The past is current up to today. */
  todayCovered: boolean;
}

/** Today's meetings are others tomorrow. */
const isOfItsDay = ({ filters }: MeetingListQuery, { fetchedAt }: MeetingCacheEntry) =>
  !isCountedFromToday(filters) || beijingToday(fetchedAt) === beijingToday();

function ownEntry(query: MeetingListQuery): MeetingCacheEntry<MeetingListSnapshot> | undefined {
  const entry = getMeetingCacheEntry<MeetingListSnapshot>(meetingListKey(query));
  if (entry && !isOfItsDay(query, entry)) return undefined;
  const version = SNAPSHOT_VERSIONS[query.scope];
  return version === undefined || entry?.value.version === version ? entry : undefined;
}

/** A day of the user's own lists needs no list of its own: the whole one tells. */
function entryOf(query: MeetingListQuery): MeetingCacheEntry<MeetingListSnapshot> | undefined {
  const isDays = SNAPSHOT_VERSIONS[query.scope] && hasTimeFilter(query);
  const whole = isDays ? ownEntry(wholeListQuery(query)) : undefined;
  const hasSamples = whole?.value.records.some(({ isSample }) => isSample);
  // What a day keeps for itself are samples, of a time when there was nothing else.
  return whole && !hasSamples ? { ...whole, value: withinDays(whole.value, query) } : ownEntry(query);
}

/** What is kept of a list, to be shown at once, and whether it needs to be loaded again. */
export function getMeetingListCacheStatus(options: MeetingListQueryOptions): MeetingListCacheStatus {
  const query = normalizeMeetingListQuery(options);
  const entry = entryOf(query);
  const { coverage } = entry?.value ?? {};
  return {
    entry,
    fresh: isMeetingCacheEntryFresh(entry),
    complete: entry?.meta.type !== 'meeting-list' || entry.meta.complete !== false,
    todayCovered: !isDynamicQuery(query) || (coverage?.throughDate ?? '') >= beijingToday(),
  };
}

interface StoreOptions {
  complete?: boolean;
  /** It was refreshed in parts, and soon will be again. */
  dynamicRefresh?: boolean;
}

export function storeMeetingListSnapshot(
  options: MeetingListQueryOptions,
  snapshot: MeetingListSnapshot,
  { complete = false, dynamicRefresh = false }: StoreOptions = {},
): MeetingListSnapshot {
  const query = normalizeMeetingListQuery(options);
  setMeetingCacheEntry(meetingListKey(query), snapshot, {
    staleTimeMs: dynamicRefresh ? MEETING_STALE_TIMES.dynamicList : staleTimeForScope(query.scope),
    meta: { type: 'meeting-list', scope: query.scope, query, complete },
  });
  recordListMarks(query, snapshot.records, { complete, pageInfo: snapshot.pageInfo });
  return snapshot;
}

/** What was loaded reaches today: a later refresh asks for the days since only. */
export function extendMeetingListCoverage(
  options: MeetingListQueryOptions,
  now = Date.now(),
): MeetingListSnapshot | undefined {
  const query = normalizeMeetingListQuery(options);
  const { entry, complete } = getMeetingListCacheStatus(query);
  const today = beijingToday(now);
  if (!entry || !isDynamicQuery(query) || (entry.value.coverage?.throughDate ?? '') >= today)
    return entry?.value;
  const coverage = { ...entry.value.coverage, throughDate: today };
  return storeMeetingListSnapshot(query, { ...entry.value, coverage }, { complete });
}
