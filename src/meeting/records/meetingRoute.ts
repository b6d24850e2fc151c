import type { Meeting } from './Meeting';
import { formatMeetingKey } from './meetingKey';
import { publicIdOf } from './publicIdOf';
import { aiMeetingRoute } from './tasks/aiMeetingTask';

/** Where a meeting opens, or "" for a record that leads nowhere. A subscription opens the public meeting behind it. */
export function meetingRoute(meeting: Partial<Meeting>): string {
  const publicId = publicIdOf(meeting);
  const key = publicId ? formatMeetingKey('live', publicId) : (meeting.id ?? '');
  return aiMeetingRoute(meeting) || (/^(?:live|amtg):[1-9]\d*$/.test(key) ? `/meeting/${key}` : '');
}
