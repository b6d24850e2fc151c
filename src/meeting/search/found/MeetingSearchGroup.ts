import type { Meeting, MeetingPage } from '../../records/Meeting';
import { meetingRoute } from '../../records/meetingRoute';
import { applyMembershipFlagsToList } from '../../records/ownership/membershipFlags';
import { isMineMeeting } from '../../records/ownership/meetingOwnership';
import { byLatestStart } from './matchMeetingsLocally';

/** In the order in which they stand on the screen. */
export const SEARCH_SCOPES = ['mine', 'uploads', 'all'] as const;
export type MeetingSearchScope = (typeof SEARCH_SCOPES)[number];

/** What is found in one place. */
export interface MeetingSearchGroup {
  rows: readonly Meeting[];
  /** How many pages the rows are; 0 before the first one. */
  pageNum: number;
  hasMore: boolean;
  /** Rows stay while others are on their way, and when those can't be had. */
  status: 'ready' | 'loading' | 'failed';
}

export type MeetingSearchGroups = Record<MeetingSearchScope, MeetingSearchGroup>;

export const emptySearchGroup = (): MeetingSearchGroup => ({
  rows: [],
  pageNum: 0,
  hasMore: false,
  status: 'ready',
});

/** A list may have grown since its last page was asked for: what has moved on to this one is there already. */
export function mergeGroupPage(
  { rows }: MeetingSearchGroup,
  { list, totalPage }: MeetingPage,
  pageNum: number,
  pageSize: number,
): MeetingSearchGroup {
  const before = pageNum === 1 ? [] : rows;
  const routes = new Set(before.map(meetingRoute));
  const fresh = list.filter((meeting) => {
    const route = meetingRoute(meeting);
    return route && !routes.has(route) && routes.add(route);
  });
  return {
    rows: [...before, ...fresh],
    pageNum,
    hasMore: totalPage > 0 ? pageNum < totalPage : list.length >= pageSize && fresh.length > 0,
    status: 'ready',
  };
}

/** Each meeting stands once, and a public one that is the user's own stands among those. */
export function buildDisplayGroups(
  groups: MeetingSearchGroups,
  memberships: readonly Meeting[] | undefined,
): MeetingSearchGroups {
  const flagged = (scope: MeetingSearchScope) => applyMembershipFlagsToList(groups[scope].rows, memberships);
  const [mine, uploads, all] = SEARCH_SCOPES.map(flagged);
  const promoted = all.filter(isMineMeeting);
  const own = mine.filter((row) => isMineMeeting(row) || (!memberships && !row.isFavoriteKnown));
  const mineRows = promoted.length ? [...own, ...promoted].sort(byLatestStart) : own;
  const shown = new Set<string>();
  const once = (meeting: Meeting) => {
    const route = meetingRoute(meeting);
    return !!route && !shown.has(route) && !!shown.add(route);
  };
  return {
    mine: { ...groups.mine, rows: mineRows.filter(once) },
    uploads: { ...groups.uploads, rows: uploads.filter(once) },
    all: { ...groups.all, rows: all.filter(once) },
  };
}
