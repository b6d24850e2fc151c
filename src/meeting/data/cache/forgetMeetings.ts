import { getUserId } from '~/app/host/hostUser';
import { meetingCacheIdentity, meetingHistoryKeys, meetingPlaces } from './meetingStorage';

/** Leaves nothing on the device of the meetings that the user has seen and searched for. */
export function forgetMeetings(): void {
  for (const place of Object.values(meetingPlaces)) place.write(meetingCacheIdentity(), '');
  const histories = meetingHistoryKeys(getUserId());
  for (const key of Object.keys(localStorage)) if (key.startsWith(histories)) localStorage.removeItem(key);
}
