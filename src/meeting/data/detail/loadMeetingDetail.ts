import type { Meeting } from '../../records/Meeting';
import {
  getMeetingCacheEntry,
  isMeetingCacheEntryFresh,
  meetingCacheRevision,
  setMeetingCacheEntry,
} from '../cache/meetingCache';
import { MEETING_STALE_TIMES, meetingDetailKey } from '../cache/meetingCacheKeys';
import { getMeeting } from './getMeeting';

interface DetailOptions {
  meetingId: string;
  language: string;
  /** What the reader sees: it is loaded anew, but never for less than that. */
  shown?: Meeting;
}

/** What is over and written down stays as it is for a while. */
const isSettled = ({ status, failedParts }: Meeting) => status === 'replay' && !failedParts?.length;

const failuresOf = ({ failedParts }: Meeting) => failedParts?.length ?? 0;

/** A meeting with everything that its screen shows; one that was open a moment ago is there at once. */
export async function loadMeetingDetail({ meetingId, language, shown }: DetailOptions): Promise<Meeting> {
  const key = meetingDetailKey(meetingId, language);
  const known = getMeetingCacheEntry<Meeting>(key);
  if (known && !shown && isMeetingCacheEntryFresh(known)) return known.value;
  const revision = meetingCacheRevision(key);
  const meeting = await getMeeting(meetingId, language);
  // A star or a deletion may have overtaken it, or somebody else has signed in.
  if (isSettled(meeting) && meetingCacheRevision(key) === revision) {
    const meta = { type: 'meeting-detail', meetingId, language } as const;
    setMeetingCacheEntry(key, meeting, { staleTimeMs: MEETING_STALE_TIMES.detail, meta });
  }
  // What was still being written down had no parts that could fail.
  const isLess = shown?.status === meeting.status && failuresOf(meeting) > failuresOf(shown);
  return isLess ? shown : meeting;
}
