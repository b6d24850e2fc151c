import { beijingToday } from '../../records/beijingTime';
import type { Meeting } from '../../records/Meeting';
import { sameMeetingKey } from '../../records/publicIdOf';

/** Newer fields stand over older ones; known meetings keep their place, others follow. */
export function mergeMeetingRecords(base: readonly Meeting[], incoming: readonly Meeting[]): Meeting[] {
  const merged = new Map(base.map((meeting) => [sameMeetingKey(meeting), meeting]));
  for (const meeting of incoming) {
    const key = sameMeetingKey(meeting);
    merged.set(key, { ...merged.get(key), ...meeting });
  }
  return [...merged.values()];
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
