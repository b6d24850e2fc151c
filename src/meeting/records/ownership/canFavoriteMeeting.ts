import type { Meeting } from '../Meeting';
import { publicIdOf } from '../publicIdOf';
import { isAiListenMeeting, isUploadMeeting } from './meetingOwnership';

/** Whether it has a star: only public meetings do, and what leads to one. */
export const canFavoriteMeeting = (meeting: Partial<Meeting> | null | undefined): boolean =>
  !!meeting && !!publicIdOf(meeting) && !isAiListenMeeting(meeting) && !isUploadMeeting(meeting);
