import { dayOf, startTextOf } from '../data/lists/mergeMeetingRecords';
import type { Meeting } from '../records/Meeting';

export interface MeetingDayGroup {
  /** "YYYY-MM-DD", or "undated". */
  day: string;
  meetings: Meeting[];
}

/** The latest day first, and on each day the latest meeting; those without a time stand last. */
export function groupByDay(records: readonly Meeting[]): MeetingDayGroup[] {
  const groups = new Map<string, Meeting[]>();
  for (const meeting of records) {
    const day = dayOf(meeting) || 'undated';
    const group = groups.get(day);
    if (group) group.push(meeting);
    else groups.set(day, [meeting]);
  }
  const latestFirst = (one: string, other: string) => (one === other ? 0 : one < other ? 1 : -1);
  const isUndated = (day: string) => Number(day === 'undated');
  return [...groups]
    .map(([day, meetings]) => ({
      day,
      meetings: meetings.sort((a, b) => latestFirst(startTextOf(a), startTextOf(b))),
    }))
    .sort((a, b) => isUndated(a.day) - isUndated(b.day) || latestFirst(a.day, b.day));
}
