import { addDaysToDate, beijingToday } from '../../records/beijingTime';
import {
  type CalendarMarksView,
  readCalendarMarks,
  recordRangeMarks,
  toCalendarMarksQuery,
} from '../cache/meetingCalendarMarks';
import { meetingListKey, type MeetingListQueryOptions } from '../cache/meetingCacheKeys';
import { fetchEveryPage } from './fetchMeetingListPage';
import { loadMeetingList } from './loadMeetingList';
import { getMeetingListCacheStatus } from './meetingListCache';

/** Past days stay what they were; for the others new meetings are announced all the time. */
const ASK_AGAIN_MS = 30 * 60_000;
/** When each day of each list was last asked for. */
const askedAt = new Map<string, number>();

/** The first and the last day, from today on, of which one would have to ask again. */
function agedDays(key: string, first: string, last: string): string[] {
  const aged: string[] = [];
  const today = beijingToday();
  for (let day = first > today ? first : today; day <= last; day = addDaysToDate(day, 1)) {
    if (Date.now() - (askedAt.get(`${key} ${day}`) ?? 0) >= ASK_AGAIN_MS) aged.push(day);
  }
  return aged;
}

/** Asks for what isn't known of the days from first to last. Rejects when it can't be had. */
export async function loadCalendarRangeMarks(
  options: MeetingListQueryOptions,
  first: string,
  last: string,
): Promise<CalendarMarksView> {
  const query = toCalendarMarksQuery(options);
  if (query.scope === 'mine' || query.scope === 'uploads') {
    // They are loaded whole, and leave no day unknown.
    if (!getMeetingListCacheStatus(query).fresh) await loadMeetingList(query);
    return readCalendarMarks(query, first, last);
  }
  const key = meetingListKey(query);
  const wanted = [
    ...readCalendarMarks(query, first, last).missing.flat(),
    ...agedDays(key, first, last),
  ].sort();
  const [from, to] = [wanted[0], wanted.at(-1)];
  if (from && to) {
    const filters = {
      ...query.filters,
      timeMode: 'custom',
      customStartDate: from,
      customEndDate: to,
    } as const;
    const { list } = await fetchEveryPage({ ...query, filters });
    recordRangeMarks(query, list, from, to);
    for (let day = from; day <= to; day = addDaysToDate(day, 1)) askedAt.set(`${key} ${day}`, Date.now());
  }
  return readCalendarMarks(query, first, last);
}
