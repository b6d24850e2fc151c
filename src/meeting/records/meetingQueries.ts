import { addDaysToDate, beijingToday, beijingToUtcText } from './beijingTime';
import { numberOr } from './rowValues';

export type MeetingListScope =
  'mine' | 'uploads' | 'favorites' | 'all' | 'network' | 'history' | 'booked' | 'ai';

export type MeetingTimeMode = 'all' | 'today' | 'near3' | 'custom';

export interface MeetingListFilters {
  status: string;
  source: string;
  topic: string;
  type: string;
  industry: string;
  organization: string;
  timeMode: MeetingTimeMode;
  /** "YYYY-MM-DD" or "". */
  customStartDate: string;
  customEndDate: string;
}

/** What a list is asked for; the service's client turns it into the service's own words. */
export interface MeetingServiceQuery extends Partial<MeetingListFilters> {
  scope?: MeetingListScope;
  keyword?: string;
  searchWord?: string;
  pageNum?: number;
  pageSize?: number;
  language?: string;
  liveStates?: number[];
  customDate?: string;
  /** Beijing date-times; they stand over the time mode. */
  minStartTime?: string;
  maxStartTime?: string;
  startTime?: string;
  endTime?: string;
}

export interface MeetingTimeRange {
  startTime?: string;
  endTime?: string;
}

/** The same filter means other days tomorrow. */
export const isCountedFromToday = ({ timeMode }: MeetingServiceQuery): boolean =>
  timeMode === 'today' || timeMode === 'near3';

/** First and last day of a filter, in order; nothing when it leaves the time open. */
export function meetingDayRange({
  timeMode,
  customStartDate,
  customEndDate,
  customDate,
}: MeetingServiceQuery): [first: string, last: string] | undefined {
  const today = beijingToday();
  const from = customStartDate || customDate;
  const ranges: Partial<Record<MeetingTimeMode, (string | undefined)[]>> = {
    today: [today, today],
    near3: [addDaysToDate(today, -3), addDaysToDate(today, 3)],
    custom: [from, customEndDate || customDate || from],
  };
  const [first, last] = ranges[timeMode ?? 'all'] ?? [];
  if (!first || !last) return undefined;
  return first <= last ? [first, last] : [last, first];
}

/** The bounds of a query as Beijing date-times. */
export function meetingTimeRange(query: MeetingServiceQuery): MeetingTimeRange {
  const { minStartTime, maxStartTime, startTime, endTime } = query;
  if (minStartTime || maxStartTime) return { startTime: minStartTime, endTime: maxStartTime };
  if (startTime || endTime) return { startTime, endTime };
  const days = meetingDayRange(query);
  return days ? { startTime: `${days[0]} 00:00:00`, endTime: `${days[1]} 23:59:59` } : {};
}

const toUtcRange = (query: MeetingServiceQuery) => {
  const { startTime, endTime } = meetingTimeRange(query);
  return [startTime && beijingToUtcText(startTime), endTime && beijingToUtcText(endTime)];
};

const STATES: Record<string, number[]> = { bookable: [1], live: [2], replay: [3] };

const idList = (value: unknown) => {
  const id = numberOr(value, 0);
  return id > 0 ? [id] : undefined;
};

/** Asks for public meetings. Absent members are left out of the JSON. */
export function buildLiveSearchBody(query: MeetingServiceQuery) {
  const [minStartTime, maxStartTime] = toUtcRange(query);
  const isNetwork = query.scope === 'network';
  return {
    pageNum: query.pageNum || 1,
    pageSize: query.pageSize || 50,
    keyword: query.keyword || undefined,
    searchScope: isNetwork ? 'NETWORK_RESOURCE' : 'ALL',
    includeNetworkResource: !isNetwork,
    filtered: true,
    liveStates: query.liveStates?.length ? query.liveStates : STATES[query.status ?? ''],
    propertyIds: idList(query.type),
    newCategoryIds: idList(query.industry),
    minStartTime: minStartTime || undefined,
    maxStartTime: maxStartTime || undefined,
  };
}

const RELATION_TYPES: Partial<Record<MeetingListScope, number[]>> = {
  mine: [2, 3, 4, 6],
  ai: [2],
  uploads: [6],
};
const STATUS_LISTS: Partial<Record<MeetingListScope, number[]>> = {
  mine: [0, 1, 2, 3, -1],
  history: [3],
  booked: [1, 2, 3],
};

/** Asks for the user's own records. */
export function buildAmtgListBody(scope: MeetingListScope, query: MeetingServiceQuery) {
  const [startTime, endTime] = toUtcRange(query);
  return {
    pageNum: query.pageNum || 1,
    pageSize: query.pageSize || 50,
    searchWord: query.keyword || query.searchWord || undefined,
    sortUploadTime: 0,
    sortStatus: 0,
    startTime: startTime || undefined,
    endTime: endTime || undefined,
    relationTypes: RELATION_TYPES[scope],
    statusList: STATUS_LISTS[scope],
  };
}
