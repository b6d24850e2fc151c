import type { Meeting } from '../records/Meeting';
import { isRestrictedMeeting } from '../records/ownership/isRestrictedMeeting';

export type DetailTab = 'minutes' | 'transcript' | 'media' | 'changes';

export const DETAIL_TABS: readonly DetailTab[] = ['minutes', 'transcript', 'media', 'changes'];

/** What one comes for: to a meeting that is on, or without minutes, to see and hear it. */
export function getMeetingDefaultDetailTab(meeting: Meeting): DetailTab {
  const { status, hasMinutes, failedParts } = meeting;
  if (isRestrictedMeeting(meeting)) return 'minutes';
  const isForListening =
    status === 'bookable' ||
    status === 'live' ||
    (status === 'replay' && !hasMinutes && !failedParts?.includes('minutes'));
  return isForListening ? 'media' : 'minutes';
}
