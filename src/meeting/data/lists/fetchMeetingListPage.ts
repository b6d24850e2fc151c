import type { Meeting, MeetingPage } from '../../records/Meeting';
import { MeetingServiceError } from '../../records/MeetingServiceError';
import { shareMeetingRequest } from '../cache/meetingCache';
import {
  meetingListPageKey,
  type MeetingListQuery,
  type MeetingListQueryOptions,
  normalizeMeetingListQuery,
} from '../cache/meetingCacheKeys';
import { meetingCacheIdentity } from '../cache/meetingStorage';
import { getFavorites, getHistory, getMeetings } from '../service/meetingLists';
import { mergeMeetingRecords } from './mergeMeetingRecords';

/** Beijing date-times; without an end everything from the start on. */
export interface MeetingDateRange {
  minStartTime: string;
  maxStartTime?: string;
}

/** Public lists without a time filter grow from day to day; only they are refreshed in parts. */
export const isDynamicQuery = ({ scope, filters }: MeetingListQuery): boolean =>
  (scope === 'all' || scope === 'network') && filters.timeMode === 'all';

interface PageOptions {
  /** Only for lists that are refreshed in parts. */
  dateRange?: MeetingDateRange;
}

/** One page of a list, asked for once by all who want it. */
export function fetchMeetingListPage(
  options: MeetingListQueryOptions,
  pageNum = 1,
  { dateRange }: PageOptions = {},
): Promise<MeetingPage> {
  const query = normalizeMeetingListQuery(options);
  const { scope, keyword, pageSize, language, filters } = query;
  const range = dateRange && isDynamicQuery(query) ? { ...dateRange, liveStates: [1, 2, 3] } : undefined;
  const rangeKey = dateRange ? `:range:${dateRange.minStartTime}:${dateRange.maxStartTime ?? ''}` : '';
  const key = `${meetingListPageKey(query, pageNum)}${rangeKey}:identity:${meetingCacheIdentity()}`;
  const ask = { favorites: getFavorites, history: getHistory }[scope as string] ?? getMeetings;
  return shareMeetingRequest(key, () =>
    ask({ scope, keyword, pageNum, pageSize, language, ...filters, ...range }),
  );
}

/** Holds a service that never reports its last page. */
const MAX_PAGES = 100;

/** A list from its first to its last page, one after another. */
export async function fetchEveryPage(
  query: MeetingListQuery,
  options: PageOptions = {},
): Promise<MeetingPage> {
  const records: Meeting[] = [];
  let pageNum = 1;
  for (let count = 0; count < MAX_PAGES; count += 1) {
    const page = await fetchMeetingListPage(query, pageNum, options);
    records.push(...page.list);
    const current = page.pageNum || pageNum;
    const pageSize = page.pageSize || query.pageSize;
    const hasMore = page.totalPage > 0 ? current < page.totalPage : page.list.length >= pageSize;
    if (!page.list.length || !hasMore) {
      const list = mergeMeetingRecords([], records);
      return { list, total: list.length, pageNum: current, pageSize, totalPage: page.totalPage || current };
    }
    pageNum = current + 1;
  }
  throw new MeetingServiceError('会议列表增量刷新分页超过安全上限');
}

interface PageFacts {
  requestedPageNum?: number;
  responsePageNum?: number;
  responseTotalPage?: number;
  listLength: number;
}

/** Where a list that is read page by page stands after a reply. */
export function computeMeetingListPageState({
  requestedPageNum,
  responsePageNum,
  responseTotalPage,
  listLength,
}: PageFacts): { pageNum: number; totalPage: number; reachedEnd: boolean } {
  const positive = (value: number | undefined) => (Number.isFinite(value) && value! > 0 ? value! : 0);
  const pageNum = Math.max(1, positive(requestedPageNum), positive(responsePageNum));
  const total = positive(responseTotalPage);
  const reachedEnd = listLength <= 0 || (total > 0 && pageNum >= total);
  return { pageNum, totalPage: reachedEnd || !total ? pageNum : Math.max(pageNum, total), reachedEnd };
}
