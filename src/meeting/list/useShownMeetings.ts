import { useMemo } from 'react';
import type { MeetingListScope } from '../records/meetingQueries';
import type { MeetingListSnapshot } from '../data/lists/MeetingListSnapshot';
import type { Meeting } from '../records/Meeting';
import { applyMembershipFlagsToList } from '../records/ownership/membershipFlags';
import { isMineMeeting } from '../records/ownership/meetingOwnership';

const OVER = 3;

/** The rows of a list, with the stars that the user has given by now. */
export const useShownMeetings = (
  scope: MeetingListScope,
  snapshot: MeetingListSnapshot | undefined,
  memberships: readonly Meeting[] | undefined,
  /** What the user has deleted since; the list may still be on its way. */
  deleted: readonly string[],
): Meeting[] =>
  useMemo(
    () =>
      applyMembershipFlagsToList(snapshot?.records ?? [], memberships).filter(
        (meeting) =>
          !deleted.includes(meeting.id) &&
          (!meeting.isNetworkResource || meeting.currentState === OVER) &&
          // What one has taken the star from goes at once.
          (scope !== 'mine' || meeting.isSample || isMineMeeting(meeting)),
      ),
    [scope, snapshot, memberships, deleted],
  );
