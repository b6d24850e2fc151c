import type { Meeting } from './Meeting';
import { isPrivateRecording } from './ownership/meetingOwnership';
import { asText } from './rowValues';

type Named = Partial<Pick<Meeting, 'id' | 'liveId' | 'relationType'>>;

/**
 * The number of the public meeting that a record is, or that it leads to, as a subscription does. "" for recordings of the
 * user's own, be they of a public meeting.
 */
export function publicIdOf(meeting: Named): string {
  if (isPrivateRecording(meeting)) return '';
  const number = Number(asText(meeting.liveId ?? asText(meeting.id).replace(/^live:/, '')));
  return Number.isSafeInteger(number) && number > 0 ? String(number) : '';
}

/** Two records with the same one are the same meeting. */
export const sameMeetingKey = (meeting: Named): string => publicIdOf(meeting) || asText(meeting.id);
