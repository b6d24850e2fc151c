import type { Meeting } from '../../records/Meeting';
import { RELATION } from '../../records/Meeting';
import { meetingDayRange } from '../../records/meetingQueries';
import { isAiListenMeeting, isUploadMeeting } from '../../records/ownership/meetingOwnership';
import { mergeMineLists } from '../../records/ownership/mergeMineLists';
import { sameMeetingKey } from '../../records/publicIdOf';
import { type MeetingListQuery, stableJson } from '../cache/meetingCacheKeys';
import { fetchEveryPage, fetchMeetingListPage } from './fetchMeetingListPage';
import { type MeetingListSnapshot, wholeSnapshot } from './MeetingListSnapshot';
import { dayOf, sortMeetingsByStart } from './mergeMeetingRecords';

/** Grows when what a kept list means has changed; lists of other versions are loaded again. */
export const SNAPSHOT_VERSIONS: Partial<Record<MeetingListQuery['scope'], number>> = { mine: 9, uploads: 1 };

const ANY_TIME = { timeMode: 'all', customStartDate: '', customEndDate: '' } as const;

/** The same list without its time filter. The user's own lists are loaded whole, and days only filter them. */
export const wholeListQuery = (query: MeetingListQuery): MeetingListQuery => ({
  ...query,
  filters: { ...query.filters, ...ANY_TIME },
});

export const hasTimeFilter = ({ filters }: MeetingListQuery): boolean => filters.timeMode !== 'all';

/** A list of which only the days of the query are left. */
export function withinDays(
  snapshot: MeetingListSnapshot,
  { filters }: MeetingListQuery,
): MeetingListSnapshot {
  const range = meetingDayRange(filters);
  if (!range) return snapshot;
  const records = snapshot.records.filter((meeting) => {
    const day = dayOf(meeting);
    return range[0] <= day && day <= range[1];
  });
  return { ...snapshot, records, totalCount: records.length };
}

const matchesKeyword = ({ title, source, topic = '', organization = '' }: Meeting, keyword: string) =>
  [title, source, topic, organization].some((text) => text.toLowerCase().includes(keyword.toLowerCase()));

/** As relations of the user, favourites are nothing but that. */
const asFavorite = ({ relationType: _relation, amtgId: _amtgId, ...meeting }: Meeting): Meeting => ({
  ...meeting,
  isSubscribed: false,
  isFavorite: true,
});

/** Everything that ties the user to public meetings. */
export const membershipOf = (mine: readonly Meeting[], favorites: readonly Meeting[]): Meeting[] => [
  ...mine,
  ...favorites.map(asFavorite),
];

/** Subscriptions, favourites and what the assistant has listened to, at any time. */
export async function buildMineSnapshot(query: MeetingListQuery): Promise<MeetingListSnapshot> {
  const { keyword, filters } = query;
  const [mine, favorites, ai] = await Promise.all([
    fetchEveryPage(query),
    fetchEveryPage({ ...query, scope: 'favorites', keyword: '' }),
    fetchEveryPage({ ...query, scope: 'ai' }),
  ]);
  const found = favorites.list.filter((meeting) => !keyword || matchesKeyword(meeting, keyword));
  const records = sortMeetingsByStart(mergeMineLists(mine.list, found, ai.list));
  const { timeMode: _mode, customStartDate: _start, customEndDate: _end, ...others } = filters;
  const isPlain = !keyword && Object.values(others).every((value) => !value);
  return {
    ...wholeSnapshot(records, SNAPSHOT_VERSIONS.mine),
    ...(isPlain && { membershipRecords: membershipOf(mine.list, favorites.list) }),
  };
}

const SAMPLE_COUNT = 3;

/** What an empty list of one's own shows instead. */
function pickSampleMeetings(records: readonly Meeting[]): Meeting[] {
  const samples = new Map<string, Meeting>();
  for (const meeting of records) {
    const { permission, canOpen, status } = meeting;
    const key = sameMeetingKey(meeting);
    const isFit =
      permission !== 'denied' &&
      canOpen !== false &&
      status !== 'processing' &&
      !isAiListenMeeting(meeting) &&
      !isUploadMeeting(meeting);
    if (!isFit || !key || samples.has(key)) continue;
    const flags = { isFavorite: false, isSubscribed: false, isSample: true, sampleCategory: 'mine' };
    samples.set(key, { ...meeting, ...flags });
    if (samples.size === SAMPLE_COUNT) break;
  }
  return [...samples.values()];
}

/** Public meetings of the same time; none when they can't be had. */
export async function sampleSnapshot(query: MeetingListQuery): Promise<MeetingListSnapshot> {
  const page = await fetchMeetingListPage({ ...query, scope: 'all' }).catch(() => undefined);
  const samples = sortMeetingsByStart(pickSampleMeetings(page?.list ?? []));
  return withinDays(wholeSnapshot(samples, SNAPSHOT_VERSIONS.mine), query);
}

/** The user's own recordings, in the service's order. */
export async function buildUploadsSnapshot(query: MeetingListQuery): Promise<MeetingListSnapshot> {
  const { list } = await fetchEveryPage({ ...query, scope: 'mine' });
  const recordings = list.filter(({ relationType }) => Number(relationType) === RELATION.recording);
  return wholeSnapshot(recordings, SNAPSHOT_VERSIONS.uploads);
}

export const isSameQuery = (one: MeetingListQuery, other: MeetingListQuery): boolean =>
  stableJson(one) === stableJson(other);
