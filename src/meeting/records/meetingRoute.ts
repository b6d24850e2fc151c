import { type Meeting, RELATION } from './Meeting';
import { formatMeetingKey } from './meetingKey';
import { aiMeetingRoute } from './tasks/aiMeetingTask';

const OWN: readonly number[] = [RELATION.upload, RELATION.aiListen, RELATION.recording];

/** The key under which a meeting opens: the public one behind a subscription, else the record itself. */
export function openingKey({ id = '', liveId, relationType }: Partial<Meeting>): string {
  const publicId = Number(liveId);
  const isPublic = Number.isSafeInteger(publicId) && publicId > 0 && !OWN.includes(Number(relationType));
  return isPublic ? formatMeetingKey('live', publicId) : id;
}

/** Where a meeting opens, or "" for a record that leads nowhere. */
export function meetingRoute(meeting: Partial<Meeting>): string {
  const key = openingKey(meeting);
  return aiMeetingRoute(meeting) || (/^(?:live|amtg):[1-9]\d*$/.test(key) ? `/meeting/${key}` : '');
}
