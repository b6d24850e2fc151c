import { meetingCacheRevision, shareMeetingRequest } from '../cache/meetingCache';
import { meetingListKey, meetingListPageKey, type MeetingListQuery } from '../cache/meetingCacheKeys';
import { computeMeetingListPageState, fetchMeetingListPage, isDynamicQuery } from './fetchMeetingListPage';
import {
  extendMeetingListCoverage,
  getMeetingListCacheStatus,
  storeMeetingListSnapshot,
} from './meetingListCache';
import type { MeetingListSnapshot } from './MeetingListSnapshot';
import { hasMeetingOnOrBeforeToday, mergeMeetingRecords } from './mergeMeetingRecords';

/** The page behind those that are there, or the first one. What a change has overtaken is asked for again. */
async function readNextPage(query: MeetingListQuery, there?: MeetingListSnapshot) {
  const key = meetingListKey(query);
  const revision = meetingCacheRevision(key);
  const requestedPageNum = (there?.pageInfo.pageNum ?? 0) + 1;
  const page = await fetchMeetingListPage(query, requestedPageNum);
  if (meetingCacheRevision(key) !== revision) return readNextPage(query, there);
  const state = computeMeetingListPageState({
    requestedPageNum,
    responsePageNum: page.pageNum,
    responseTotalPage: page.totalPage,
    listLength: page.list.length,
  });
  return { ...state, list: page.list, total: page.total, revision };
}

type NextPage = Awaited<ReturnType<typeof readNextPage>>;

function withPage(
  there: MeetingListSnapshot | undefined,
  { list, total, pageNum, totalPage }: NextPage,
): MeetingListSnapshot {
  // Lists shift while one reads: what comes again keeps its place.
  const records = mergeMeetingRecords(there?.records ?? [], list);
  return { ...there, records, pageInfo: { pageNum, totalPage }, totalCount: total };
}

/** Adds the next page to a list that is shown. */
export async function loadNextPage(
  query: MeetingListQuery,
  there?: MeetingListSnapshot,
): Promise<MeetingListSnapshot> {
  const page = await readNextPage(query, there);
  // A refresh may have renewed the list meanwhile.
  const kept = there && getMeetingListCacheStatus(query).entry?.value;
  return storeMeetingListSnapshot(query, withPage(kept ?? there, page), { complete: page.reachedEnd });
}

/** Holds a service that never reports its last page. */
const MAX_PAGES = 100;

/** Chosen days are shown whole; the list of all meetings up to today, since it begins with the farthest future. */
export const isLoadedAhead = ({ scope, filters }: MeetingListQuery): boolean =>
  filters.timeMode === 'custom' || (scope === 'all' && filters.timeMode === 'all');

interface Wanted {
  /** Goes on behind it. */
  there?: MeetingListSnapshot;
  /** Of a list that comes page by page: as many as the reader has had. */
  pages?: number;
}

async function loadAhead(
  query: MeetingListQuery,
  { there, pages = 1 }: Wanted,
): Promise<MeetingListSnapshot> {
  const isAhead = isLoadedAhead(query);
  const isEnough = ({ pageInfo: { pageNum, totalPage }, records }: MeetingListSnapshot) =>
    pageNum >= totalPage ||
    (isAhead ? isDynamicQuery(query) && hasMeetingOnOrBeforeToday(records) : pageNum >= pages);
  let snapshot = there;
  let last: NextPage | undefined;
  try {
    for (let count = 0; count < MAX_PAGES && !(snapshot && isEnough(snapshot)); count += 1) {
      last = await readNextPage(query, snapshot);
      snapshot = withPage(snapshot, last);
    }
  } finally {
    // Once: half a list would be shown to who comes back meanwhile. What has come before a failure serves its user.
    if (snapshot && last?.revision === meetingCacheRevision(meetingListKey(query)))
      storeMeetingListSnapshot(query, snapshot, { complete: last.reachedEnd });
  }
  return (isAhead && isEnough(snapshot!) && extendMeetingListCoverage(query)) || snapshot!;
}

/**
 * Loads as much of a list as has to be there before anybody scrolls. Who leaves the list and comes back waits for the
 * same load.
 */
export const loadPublicList = (query: MeetingListQuery, wanted: Wanted = {}): Promise<MeetingListSnapshot> =>
  shareMeetingRequest(`${meetingListPageKey(query, 1)}:ahead`, () => loadAhead(query, wanted));
