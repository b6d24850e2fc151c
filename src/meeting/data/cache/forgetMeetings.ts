import { meetingCacheIdentity, meetingPlaces } from './meetingStorage';

/** Leaves nothing on the device of the lists of meetings that the user has seen. */
export function forgetMeetings(): void {
  for (const place of Object.values(meetingPlaces)) place.write(meetingCacheIdentity(), '');
}
