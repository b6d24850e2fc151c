import { recordOf } from '~/app/base/records/read';
import { recordOnDevice } from '~/app/net/recordOnDevice';
import { addDaysToDate } from '../../records/beijingTime';
import type { Meeting } from '../../records/Meeting';
import type { MeetingListScope } from '../../records/meetingQueries';
import {
  meetingListKey,
  type MeetingListQuery,
  type MeetingListQueryOptions,
  normalizeMeetingListQuery,
} from './meetingCacheKeys';
import { meetingCacheIdentity, meetingPlaces } from './meetingStorage';

type DayRange = [first: string, last: string];

/** What is known of the days of one list. */
interface CalendarMarksEntry {
  key: string;
  scope: MeetingListScope;
  /** Days with a meeting, in order. */
  dates: string[];
  /** Months and ranges of which every day is known. */
  months: string[];
  ranges: DayRange[];
  /** The whole list was loaded. */
  completeAll: boolean;
}

export interface CalendarMarksView {
  records: { date: string }[];
  /** Runs of days of which nothing is known. */
  missing: DayRange[];
}

const MAX_RANGES = 60;

const marks = recordOnDevice<CalendarMarksEntry[]>({
  place: meetingPlaces.marks,
  identify: meetingCacheIdentity,
  read: (value) => {
    const { version, identity, entries } = recordOf(value);
    const isMine = version === 1 && identity === meetingCacheIdentity() && Array.isArray(entries);
    return isMine ? (entries as CalendarMarksEntry[]) : undefined;
  },
  toText: (entries) => JSON.stringify({ version: 1, identity: meetingCacheIdentity(), entries }),
});

function save(entries: CalendarMarksEntry[]): void {
  try {
    marks.set(entries);
  } catch {
    // In the middle of a logout nothing more is kept.
  }
}

/** Lists that differ in nothing but their time filter share their marks. */
export const toCalendarMarksQuery = (options: MeetingListQueryOptions): MeetingListQuery => {
  const query = normalizeMeetingListQuery(options);
  const filters = { ...query.filters, timeMode: 'all', customStartDate: '', customEndDate: '' } as const;
  return { ...query, filters, pageSize: 50 };
};

function entryOf(options: MeetingListQueryOptions): CalendarMarksEntry {
  const query = toCalendarMarksQuery(options);
  const key = meetingListKey(query);
  const known = marks.peek()?.find((entry) => entry.key === key);
  return known ?? { key, scope: query.scope, dates: [], months: [], ranges: [], completeAll: false };
}

const keep = (entry: CalendarMarksEntry) =>
  save([...(marks.peek() ?? []).filter(({ key }) => key !== entry.key), entry]);

type DatedRecord = Partial<Pick<Meeting, 'startTime' | 'date'>>;

const daysOf = (records: readonly DatedRecord[]): string[] =>
  records.flatMap(({ startTime, date }) => {
    const day = (startTime || date || '').slice(0, 10);
    return /^\d{4}-\d{2}-\d{2}$/.test(day) ? day : [];
  });

const union = (...lists: string[][]): string[] => [...new Set(lists.flat())].sort();

interface ListState {
  /** Nothing is left to be loaded. */
  complete?: boolean;
  pageInfo?: { pageNum?: number; totalPage?: number };
}

/** The month that a range covers from its first to its last day, or "". */
function wholeMonthOf({ timeMode, customStartDate, customEndDate }: MeetingListQuery['filters']): string {
  const isWhole =
    timeMode === 'custom' &&
    customStartDate.endsWith('-01') &&
    customEndDate.slice(0, 7) === customStartDate.slice(0, 7) &&
    addDaysToDate(customEndDate, 1).endsWith('-01');
  return isWhole ? customStartDate.slice(0, 7) : '';
}

/** Learns from a list that was loaded. */
export function recordListMarks(
  options: MeetingListQueryOptions,
  records: readonly DatedRecord[],
  { complete = false, pageInfo = {} }: ListState,
): void {
  const { filters, scope } = normalizeMeetingListQuery(options);
  const entry = entryOf(options);
  const totalPage = Number(pageInfo.totalPage);
  const isFinished = complete && totalPage >= 1 && Number(pageInfo.pageNum) >= totalPage;
  const isWholeList = isFinished && filters.timeMode === 'all';
  const month = isFinished ? wholeMonthOf(filters) : '';
  // A meeting that the user has deleted loses its day; public days only grow.
  const isReplaced = isWholeList && (scope === 'mine' || scope === 'uploads');
  keep({
    ...entry,
    dates: union(isReplaced ? [] : entry.dates, daysOf(records)),
    months: month ? union(entry.months, [month]) : entry.months,
    completeAll: entry.completeAll || isWholeList,
  });
}

/** Which days from first to last have a meeting, and which are still to be asked for. */
export function readCalendarMarks(
  options: MeetingListQueryOptions,
  first: string,
  last: string,
): CalendarMarksView {
  const { dates, months, ranges, completeAll } = entryOf(options);
  const marked = new Set(dates);
  const view: CalendarMarksView = { records: [], missing: [] };
  let run: DayRange | undefined;
  for (let day = first; day && day <= last; day = addDaysToDate(day, 1)) {
    if (marked.has(day)) view.records.push({ date: day });
    const isKnown =
      completeAll ||
      marked.has(day) ||
      months.includes(day.slice(0, 7)) ||
      ranges.some(([from, to]) => from <= day && day <= to);
    if (isKnown) run = undefined;
    else if (run) run[1] = day;
    else view.missing.push((run = [day, day]));
  }
  return view;
}

function mergeRanges(ranges: DayRange[]): DayRange[] {
  const merged: DayRange[] = [];
  for (const [first, last] of [...ranges].sort(([a], [b]) => (a < b ? -1 : 1))) {
    const previous = merged.at(-1);
    if (previous && first <= addDaysToDate(previous[1], 1)) {
      if (last > previous[1]) previous[1] = last;
    } else merged.push([first, last]);
  }
  return merged.slice(-MAX_RANGES);
}

/** Learns that every meeting from first to last was loaded. */
export function recordRangeMarks(
  options: MeetingListQueryOptions,
  records: readonly DatedRecord[],
  first: string,
  last: string,
): void {
  const entry = entryOf(options);
  const isWithin = (day: string) => first <= day && day <= last;
  keep({
    ...entry,
    dates: union(
      entry.dates.filter((day) => !isWithin(day)),
      daysOf(records).filter(isWithin),
    ),
    ranges: mergeRanges([...entry.ranges, [first, last]]),
  });
}

const MINE_SCOPES: readonly MeetingListScope[] = ['mine', 'favorites', 'booked', 'ai'];

/** Forgets the days of the user's own lists: of all, or of those that the scopes touch. */
export function clearCalendarMarks(scopes: readonly MeetingListScope[] = []): void {
  const cleared: MeetingListScope[] = [];
  if (!scopes.length || scopes.some((scope) => MINE_SCOPES.includes(scope))) cleared.push('mine', 'ai');
  if (!scopes.length || scopes.includes('uploads')) cleared.push('uploads');
  if (cleared.length) save((marks.peek() ?? []).filter(({ scope }) => !cleared.includes(scope)));
}
