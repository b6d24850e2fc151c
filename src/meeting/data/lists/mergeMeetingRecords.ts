import { beijingToday } from '../../records/beijingTime';
import type { Meeting } from '../../records/Meeting';
import { isAiListenMeeting } from '../../records/ownership/meetingOwnership';

/** Every name under which lists know a meeting: two records are the same one when they share any. */
export function meetingIdentityKeys(meeting: Meeting): string[] {
  const { id, amtgId, liveId } = meeting;
  if (isAiListenMeeting(meeting)) return [...(amtgId ? [`amtg:${amtgId}`] : []), ...(id ? [id] : [])];
  return [...(id ? [id] : []), ...(liveId ? [`live:${liveId}`, String(liveId)] : [])];
}

export function isSameMeeting(one: Meeting, other: Meeting): boolean {
  const keys = meetingIdentityKeys(one);
  return meetingIdentityKeys(other).some((key) => keys.includes(key));
}

/** Newer fields stand over older ones; known meetings keep their place, others follow. */
export function mergeMeetingRecords(base: readonly Meeting[], incoming: readonly Meeting[]): Meeting[] {
  const merged = [...base];
  const places = new Map<string, number>();
  const remember = (meeting: Meeting, place: number) => {
    for (const key of meetingIdentityKeys(meeting)) places.set(key, place);
  };
  merged.forEach(remember);
  for (const meeting of incoming) {
    const known = meetingIdentityKeys(meeting).find((key) => places.has(key));
    const place = known === undefined ? merged.length : places.get(known)!;
    merged[place] = { ...merged[place], ...meeting };
    remember(merged[place], place);
  }
  return merged;
}

export const startTextOf = ({ startTime, date }: Meeting): string =>
  (startTime || date || '').replace('T', ' ').trim();

export const dayOf = (meeting: Meeting): string => startTextOf(meeting).slice(0, 10);

/** Earliest first; those without a time stand last. */
export function sortMeetingsByStart(records: readonly Meeting[]): Meeting[] {
  const compare = (a: string, b: string) => (a === b ? 0 : a < b ? -1 : 1);
  return [...records].sort((a, b) => {
    const [first, second] = [startTextOf(a), startTextOf(b)];
    if (first && second) return compare(first, second);
    return first || second ? (first ? -1 : 1) : compare(a.id, b.id);
  });
}

/** Public lists begin with the latest start: their past begins here. */
export function hasMeetingOnOrBeforeToday(records: readonly Meeting[], now = Date.now()): boolean {
  const today = beijingToday(now);
  return records.some((meeting) => {
    const day = dayOf(meeting);
    return !!day && day <= today;
  });
}
