/*
 * Searches a complete list in memory and returns one page in the shape that the service's pages
 * have, so searchMeetingGroup can answer from either.
 */
import { startTextOf } from '../../data/lists/mergeMeetingRecords';
import type { Meeting, MeetingPage } from '../../records/Meeting';
import { meetingRoute } from '../../records/meetingRoute';
import { asText } from '../../records/rowValues';

const MEMBERS = ['title', 'anchor', 'speaker', 'industry', 'organization', 'source', 'topic'] as const;

function wordsOf(meeting: Meeting & { anchor?: unknown; speaker?: unknown }): string {
  // The space lets words run from one member into the next: "ab cd" finds a title ending in "ab"
  // followed by a speaker beginning with "cd".
  return MEMBERS.flatMap((name) => asText(meeting[name]) || [])
    .join(' ')
    .toLocaleLowerCase();
}

/** Latest first; those without a time stand last. */
export function byLatestStart(one: Meeting, other: Meeting): number {
  const [first, second] = [startTextOf(one), startTextOf(other)];
  return first && second ? second.localeCompare(first) : Number(!first) - Number(!second);
}

/** Searches records that are all there, as the service searches public ones. */
export function matchMeetingsLocally(
  records: readonly Meeting[],
  keyword: string,
  pageNum: number,
  pageSize: number,
): MeetingPage {
  const wanted = keyword.toLocaleLowerCase();
  // Of two records with one route the later one replaces the earlier.
  const matches = new Map<string, Meeting>();
  for (const meeting of records) {
    const route = meeting.isSample ? '' : meetingRoute(meeting);
    if (route && wordsOf(meeting).includes(wanted)) matches.set(route, meeting);
  }
  const isUndated = (meeting: Meeting) => !startTextOf(meeting);
  // Undated rows are ordered by id, so the pages cut from them don't depend on the order of the
  // input.
  const found = [...matches.values()].sort(
    (a, b) => byLatestStart(a, b) || (isUndated(a) && isUndated(b) ? a.id.localeCompare(b.id) : 0),
  );
  return {
    list: found.slice((pageNum - 1) * pageSize, pageNum * pageSize),
    total: found.length,
    pageNum,
    pageSize,
    totalPage: Math.max(1, Math.ceil(found.length / pageSize)),
  };
}
