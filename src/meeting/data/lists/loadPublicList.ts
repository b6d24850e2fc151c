import { meetingCacheRevision } from '../cache/meetingCache';
import { meetingListKey, type MeetingListQuery } from '../cache/meetingCacheKeys';
import { computeMeetingListPageState, fetchMeetingListPage, isDynamicQuery } from './fetchMeetingListPage';
import { extendMeetingListCoverage, storeMeetingListSnapshot } from './meetingListCache';
import type { MeetingListSnapshot } from './MeetingListSnapshot';
import { hasMeetingOnOrBeforeToday } from './mergeMeetingRecords';

/** Loads the page behind those that are there, or the first one. What a change has overtaken is asked for again. */
export async function loadNextPage(
  query: MeetingListQuery,
  there?: MeetingListSnapshot,
): Promise<MeetingListSnapshot> {
  const key = meetingListKey(query);
  const revision = meetingCacheRevision(key);
  const requestedPageNum = (there?.pageInfo.pageNum ?? 0) + 1;
  const page = await fetchMeetingListPage(query, requestedPageNum);
  if (meetingCacheRevision(key) !== revision) return loadNextPage(query, there);
  const { pageNum, totalPage, reachedEnd } = computeMeetingListPageState({
    requestedPageNum,
    responsePageNum: page.pageNum,
    responseTotalPage: page.totalPage,
    listLength: page.list.length,
  });
  // Lists shift while one reads: what comes again keeps its place.
  const records = new Map([...(there?.records ?? []), ...page.list].map((meeting) => [meeting.id, meeting]));
  const snapshot = {
    ...there,
    records: [...records.values()],
    pageInfo: { pageNum, totalPage },
    totalCount: page.total,
  };
  return storeMeetingListSnapshot(query, snapshot, { complete: reachedEnd });
}

/** Holds a service that never reports its last page. */
const MAX_PAGES = 100;

/** Chosen days are shown whole; the list of all meetings up to today, since it begins with the farthest future. */
export const isLoadedAhead = ({ scope, filters }: MeetingListQuery): boolean =>
  filters.timeMode === 'custom' || (scope === 'all' && filters.timeMode === 'all');

/** Loads as much of a list as has to be there before anybody scrolls. Goes on behind what is `there`. */
export async function loadPublicList(
  query: MeetingListQuery,
  there?: MeetingListSnapshot,
): Promise<MeetingListSnapshot> {
  let snapshot = there ?? (await loadNextPage(query));
  if (!isLoadedAhead(query)) return snapshot;
  const isDone = ({ pageInfo: { pageNum, totalPage }, records }: MeetingListSnapshot) =>
    pageNum >= totalPage || (isDynamicQuery(query) && hasMeetingOnOrBeforeToday(records));
  for (let count = 1; count < MAX_PAGES && !isDone(snapshot); count += 1) {
    snapshot = await loadNextPage(query, snapshot);
  }
  return (isDone(snapshot) && extendMeetingListCoverage(query)) || snapshot;
}
