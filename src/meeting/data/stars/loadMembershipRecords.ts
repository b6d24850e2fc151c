import type { Meeting } from '../../records/Meeting';
import { getDrawerMineCacheStatus, loadDrawerMineList } from '../lists/drawerMineList';
import { getMeetingListCacheStatus } from '../lists/meetingListCache';
import { loadMeetingList } from '../lists/loadMeetingList';
import type { MeetingListResult } from '../lists/MeetingListSnapshot';
import { membershipOf } from '../lists/ownSnapshots';

async function listOf(
  { entry, fresh }: { entry?: { value: { records: Meeting[] } }; fresh: boolean },
  load: () => Promise<MeetingListResult>,
): Promise<Meeting[]> {
  return entry && fresh ? entry.value.records : (await load()).list;
}

/** What is known of the user's subscriptions and favourites without asking; nothing when it is old. */
export function readMembershipRecords(language: string): Meeting[] | undefined {
  const { entry, fresh } = getMeetingListCacheStatus({ scope: 'mine', language });
  if (fresh && entry?.value.membershipRecords) return entry.value.membershipRecords;
  const mine = getDrawerMineCacheStatus(language);
  const favorites = getMeetingListCacheStatus({ scope: 'favorites', language });
  const isKnown = mine.fresh && favorites.fresh && mine.entry && favorites.entry;
  return isKnown ? membershipOf(mine.entry!.value.records, favorites.entry!.value.records) : undefined;
}

/** The user's subscriptions and favourites, by which lists and details know their stars. */
export async function loadMembershipRecords(language: string): Promise<Meeting[]> {
  const known = readMembershipRecords(language);
  if (known) return known;
  const favorites = { scope: 'favorites', language } as const;
  const [mine, marked] = await Promise.all([
    listOf(getDrawerMineCacheStatus(language), () => loadDrawerMineList(language)),
    listOf(getMeetingListCacheStatus(favorites), () => loadMeetingList(favorites)),
  ]);
  return membershipOf(mine, marked);
}
