import { isRecord } from '~/app/base/records/read';
import type { MeetingListFilters, MeetingListScope } from '../../records/meetingQueries';

/** Which list is meant: equal queries have the same key. */
export interface MeetingListQuery {
  scope: MeetingListScope;
  keyword: string;
  filters: MeetingListFilters;
  language: string;
  pageSize: number;
}

export type MeetingListQueryOptions = Partial<Omit<MeetingListQuery, 'filters'>> & {
  filters?: Partial<MeetingListFilters>;
};

export function normalizeMeetingListQuery({
  scope = 'all',
  keyword = '',
  filters = {},
  language = 'zh-CN',
  pageSize = 50,
}: MeetingListQueryOptions): MeetingListQuery {
  return {
    scope,
    keyword: keyword.trim(),
    filters: {
      status: filters.status ?? '',
      source: filters.source ?? '',
      topic: filters.topic ?? '',
      type: filters.type ?? '',
      industry: filters.industry ?? '',
      organization: filters.organization ?? '',
      timeMode: filters.timeMode ?? 'all',
      customStartDate: filters.customStartDate ?? '',
      customEndDate: filters.customEndDate ?? '',
    },
    language,
    pageSize,
  };
}

/** JSON whose members are in order, so that equal values give equal texts. */
export const stableJson = (value: unknown): string =>
  JSON.stringify(value, (_name, part: unknown) =>
    isRecord(part) ? Object.fromEntries(Object.entries(part).sort(([a], [b]) => (a < b ? -1 : 1))) : part,
  );

const LIST_PREFIX = 'meeting:list:';

/** Only lists outlive the page. */
export const isMeetingListKey = (key: string): boolean => key.startsWith(LIST_PREFIX);

export function meetingListKey(options: MeetingListQueryOptions): string {
  const query = normalizeMeetingListQuery(options);
  const around = query.filters.timeMode === 'near3' ? 'around3:' : '';
  const version = query.scope === 'all' || query.scope === 'network' ? 'v3:' : '';
  return `${LIST_PREFIX}${around}${version}beijing-v1:${stableJson(query)}`;
}

export const meetingListPageKey = (query: MeetingListQueryOptions, page: number): string =>
  `${meetingListKey(query)}:page:${Number(page) || 1}`;

export const drawerMineKey = (language: string): string => `${LIST_PREFIX}drawer-mine:${language}`;

export const meetingCatalogKey = (language = 'zh-CN'): string => `meeting:catalog:${language}`;

export const meetingDetailKey = (meetingId: string, language = 'zh-CN'): string =>
  `meeting:detail:${language}:${meetingId}`;

const MINUTE_MS = 60_000;

/** For how long something counts as fresh, in milliseconds. */
export const MEETING_STALE_TIMES = {
  publicList: 30 * MINUTE_MS,
  dynamicList: 5 * MINUTE_MS,
  userList: 5 * MINUTE_MS,
  catalog: 8 * 60 * MINUTE_MS,
  detail: 5 * MINUTE_MS,
};

const USER_SCOPES: readonly MeetingListScope[] = ['mine', 'booked', 'favorites', 'ai', 'uploads', 'history'];

export const staleTimeForScope = (scope: MeetingListScope): number =>
  USER_SCOPES.includes(scope) ? MEETING_STALE_TIMES.userList : MEETING_STALE_TIMES.publicList;
