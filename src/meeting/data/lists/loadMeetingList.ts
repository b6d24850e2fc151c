import { addDaysToDate, beijingToday } from '../../records/beijingTime';
import {
  invalidateMeetingCacheKey,
  type MeetingCacheEntry,
  meetingCacheRevision,
  shareMeetingRequest,
} from '../cache/meetingCache';
import {
  drawerMineKey,
  meetingListKey,
  type MeetingListQuery,
  type MeetingListQueryOptions,
  normalizeMeetingListQuery,
} from '../cache/meetingCacheKeys';
import { fetchEveryPage, fetchMeetingListPage, isDynamicQuery } from './fetchMeetingListPage';
import { getMeetingListCacheStatus, storeMeetingListSnapshot } from './meetingListCache';
import { type MeetingListResult, type MeetingListSnapshot, toListResult } from './MeetingListSnapshot';
import { dayOf, mergeMeetingRecords, sortMeetingsByStart } from './mergeMeetingRecords';
import {
  buildMineSnapshot,
  buildUploadsSnapshot,
  hasTimeFilter,
  isSameQuery,
  sampleSnapshot,
  wholeListQuery,
} from './ownSnapshots';

interface LoadOptions {
  /** What is kept is dropped first. */
  force?: boolean;
  /** Of a public list ask only for yesterday, today and the future, and keep the rest. */
  dynamicRefresh?: boolean;
}

interface Loaded {
  result: MeetingListResult;
  snapshot: MeetingListSnapshot;
  complete: boolean;
}

async function refreshAroundToday(
  query: MeetingListQuery,
  { value, fetchedAt }: MeetingCacheEntry<MeetingListSnapshot>,
): Promise<Loaded> {
  const today = beijingToday();
  const known = value.coverage?.throughDate ?? beijingToday(fetchedAt);
  // What was still to come on the last day that is known has been held since.
  const first = known < today ? known : addDaysToDate(today, -1);
  const window = { minStartTime: `${first} 00:00:00`, maxStartTime: `${today} 23:59:59` };
  // All of it: meetings are announced for tomorrow, too.
  const future = { minStartTime: `${addDaysToDate(today, 1)} 00:00:00` };
  const [days, later] = await Promise.all([
    fetchEveryPage(query, { dateRange: window }),
    fetchEveryPage(query, { dateRange: future }).catch(() => undefined),
  ]);
  // The reader may have scrolled on meanwhile: his pages stay.
  const base = getMeetingListCacheStatus(query).entry?.value ?? value;
  const kept = base.records.filter((meeting) => dayOf(meeting) < first || (!later && dayOf(meeting) > today));
  const records = sortMeetingsByStart(mergeMeetingRecords(kept, [...days.list, ...(later?.list ?? [])]));
  const coverage = { throughDate: today };
  const snapshot = { ...base, records, totalCount: base.totalCount || records.length, coverage };
  const { pageNum, totalPage } = snapshot.pageInfo;
  return { result: days, snapshot, complete: totalPage <= pageNum };
}

async function loadPublic(query: MeetingListQuery): Promise<Loaded> {
  const page = await (query.scope === 'favorites' ? fetchEveryPage(query) : fetchMeetingListPage(query));
  const pageNum = page.pageNum || 1;
  const totalPage = page.totalPage || pageNum;
  const snapshot = { records: page.list, pageInfo: { pageNum, totalPage }, totalCount: page.list.length };
  return { result: page, snapshot, complete: totalPage <= pageNum };
}

const asWhole = (query: MeetingListQuery, snapshot: MeetingListSnapshot): Loaded => ({
  result: toListResult(snapshot, query),
  snapshot,
  complete: true,
});

async function loadMine(query: MeetingListQuery): Promise<Loaded> {
  const mine = await buildMineSnapshot(query);
  const isEmpty = !mine.records.length && !query.keyword;
  return asWhole(query, isEmpty ? { ...mine, ...(await sampleSnapshot(query)) } : mine);
}

function loadOnce(query: MeetingListQuery, dynamicRefresh: boolean): Promise<Loaded> {
  if (query.scope === 'mine') return loadMine(query);
  if (query.scope === 'uploads') return buildUploadsSnapshot(query).then((found) => asWhole(query, found));
  const base = dynamicRefresh && isDynamicQuery(query) ? getMeetingListCacheStatus(query).entry : undefined;
  return base ? refreshAroundToday(query, base) : loadPublic(query);
}

/** A day of the user's own list: from the whole one, which is asked for when it is old. */
async function loadOwnDays(query: MeetingListQuery, force: boolean): Promise<MeetingListResult> {
  const whole = wholeListQuery(query);
  if (force || !getMeetingListCacheStatus(whole).fresh) await loadMeetingList(whole, { force });
  const { entry, fresh } = getMeetingListCacheStatus(query);
  if (entry && fresh) return toListResult(entry.value, query);
  // Somebody without meetings sees public ones of that time.
  const revision = meetingCacheRevision(meetingListKey(query));
  const samples = await shareMeetingRequest(meetingListKey(query), () => sampleSnapshot(query));
  if (meetingCacheRevision(meetingListKey(query)) === revision) {
    storeMeetingListSnapshot(query, samples, { complete: true });
  }
  return toListResult(samples, query);
}

/** Loads a list and keeps it. The user's own lists come whole, others with their first page. */
export async function loadMeetingList(
  options: MeetingListQueryOptions,
  { force = false, dynamicRefresh = false }: LoadOptions = {},
): Promise<MeetingListResult> {
  const query = normalizeMeetingListQuery(options);
  const key = meetingListKey(query);
  if (force) {
    invalidateMeetingCacheKey(key);
    const plainMine = normalizeMeetingListQuery({ scope: 'mine', language: query.language });
    if (isSameQuery(query, plainMine)) invalidateMeetingCacheKey(drawerMineKey(query.language));
  }
  if ((query.scope === 'mine' || query.scope === 'uploads') && hasTimeFilter(query)) {
    return loadOwnDays(query, force);
  }
  return shareMeetingRequest(key, async () => {
    const revision = meetingCacheRevision(key);
    const { result, snapshot, complete } = await loadOnce(query, dynamicRefresh && !force);
    if (meetingCacheRevision(key) !== revision) {
      // What was loaded is older than a change: the newer list counts.
      const { entry } = getMeetingListCacheStatus(query);
      return entry ? toListResult(entry.value, query) : loadMeetingList(query);
    }
    storeMeetingListSnapshot(query, snapshot, { complete, dynamicRefresh });
    return { ...result, snapshot };
  });
}
