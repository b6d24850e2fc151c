import { useMemo } from 'react';
import { useLoad } from '~/ui/load/useLoad';
import { useReturn } from '~/ui/useReturn';
import { meetingCacheRevision } from '../data/cache/meetingCache';
import { meetingListKey, type MeetingListQuery } from '../data/cache/meetingCacheKeys';
import { readCalendarMarks, toCalendarMarksQuery } from '../data/cache/meetingCalendarMarks';
import { loadCalendarRangeMarks } from '../data/lists/loadCalendarRangeMarks';

export interface CalendarMarks {
  has: (date: string) => boolean;
  /** Nobody knows yet whether there is a meeting. */
  isUnknown: (date: string) => boolean;
  status: 'loading' | 'ready' | 'failed';
  retry: () => void;
}

/** Which days from first to last have a meeting in a list: those that are known at once, then all. */
export function useCalendarMarks(
  query: MeetingListQuery,
  [first, last]: readonly [first: string, last: string],
  isReady: boolean,
): CalendarMarks {
  // The user's own lists are others after a change of his.
  const key = `${meetingListKey(toCalendarMarksQuery(query))} ${first} ${last} ${meetingCacheRevision()}`;
  const { data, status, retry } = useLoad(isReady && key, () => loadCalendarRangeMarks(query, first, last));
  useReturn(retry);
  const view = status === 'ready' && isReady ? data : readCalendarMarks(query, first, last);
  const marked = useMemo(() => new Set(view?.records.map(({ date }) => date)), [view]);
  return {
    has: (date) => marked.has(date),
    isUnknown: (date) => !!view?.missing.some(([from, to]) => from <= date && date <= to),
    status: isReady ? status : 'ready',
    retry,
  };
}
