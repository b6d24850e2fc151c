import { type Meeting, RELATION } from '../Meeting';
import { meetingStarFlags } from './meetingStarState';

type Owned = Partial<Meeting>;

const isRelation = ({ relationType }: Owned, relation: number) => Number(relationType) === relation;

const OWN: readonly number[] = [RELATION.upload, RELATION.aiListen, RELATION.recording];

/** What was recorded for the user alone. */
export const isPrivateRecording = ({ relationType }: Owned): boolean => OWN.includes(Number(relationType));

export const isUploadMeeting = (meeting: Owned): boolean =>
  isRelation(meeting, RELATION.upload) ||
  isRelation(meeting, RELATION.recording) ||
  meeting.source === '录音上传';

export const isAiListenMeeting = (meeting: Owned): boolean =>
  isRelation(meeting, RELATION.aiListen) ||
  (!isRelation(meeting, RELATION.upload) &&
    meeting.source !== '录音上传' &&
    (meeting.aiListen === true || meeting.source === 'AI听会'));

/** What has a page of the listening assistant, though it may count as an upload in lists. */
export const isAiListenTask = (meeting: Owned): boolean =>
  isRelation(meeting, RELATION.aiListen) || meeting.aiListen === true || meeting.source === 'AI听会';

const isPublic = (meeting: Owned) => !isAiListenMeeting(meeting) && !isUploadMeeting(meeting);

export const isBookedMeeting = (meeting: Owned): boolean =>
  isPublic(meeting) && meetingStarFlags(meeting).inBooked;

export const isFavoriteGroupMeeting = (meeting: Owned): boolean =>
  isPublic(meeting) && meetingStarFlags(meeting).inFavorites;

/** What stands in the user's own list. */
export const isMineMeeting = (meeting: Owned): boolean =>
  !isUploadMeeting(meeting) &&
  (isAiListenMeeting(meeting) || isBookedMeeting(meeting) || isFavoriteGroupMeeting(meeting));
