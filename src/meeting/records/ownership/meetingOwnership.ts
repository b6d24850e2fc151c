import { type Meeting, RELATION } from '../Meeting';
import { openingKey } from '../meetingRoute';
import { meetingStarFlags } from './meetingStarState';

type Owned = Partial<Meeting>;

const isRelation = ({ relationType }: Owned, relation: number) => Number(relationType) === relation;

export const isUploadMeeting = (meeting: Owned): boolean =>
  isRelation(meeting, RELATION.upload) ||
  isRelation(meeting, RELATION.recording) ||
  meeting.source === '录音上传';

export const isAiListenMeeting = (meeting: Owned): boolean =>
  isRelation(meeting, RELATION.aiListen) ||
  (!isRelation(meeting, RELATION.upload) &&
    meeting.source !== '录音上传' &&
    (meeting.aiListen === true || meeting.source === 'AI听会'));

const isPublic = (meeting: Owned) => !isAiListenMeeting(meeting) && !isUploadMeeting(meeting);

export const isBookedMeeting = (meeting: Owned): boolean =>
  isPublic(meeting) && meetingStarFlags(meeting).inBooked;

export const isFavoriteGroupMeeting = (meeting: Owned): boolean =>
  isPublic(meeting) && meetingStarFlags(meeting).inFavorites;

/** What stands in the user's own list. */
export const isMineMeeting = (meeting: Owned): boolean =>
  !isUploadMeeting(meeting) &&
  (isAiListenMeeting(meeting) || isBookedMeeting(meeting) || isFavoriteGroupMeeting(meeting));

/** Whether it has a star: only public meetings do, and what leads to one. */
export const canFavoriteMeeting = (meeting: Owned | null | undefined): boolean =>
  !!meeting &&
  openingKey(meeting).startsWith('live:') &&
  !isAiListenMeeting(meeting) &&
  !isRelation(meeting, RELATION.aiListen) &&
  !isRelation(meeting, RELATION.recording) &&
  !['AI听会', '录音上传'].includes(meeting.source ?? '');
