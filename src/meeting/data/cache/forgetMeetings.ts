import { dropRecording } from '../../upload/recorder/keptRecording';
import { meetingCacheIdentity, meetingPlaces } from './meetingStorage';

/** Leaves nothing on the device of the meetings that the user has seen or recorded. */
export function forgetMeetings(): void {
  for (const place of Object.values(meetingPlaces)) place.write(meetingCacheIdentity(), '');
  void dropRecording();
}
