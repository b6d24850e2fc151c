import { isSessionError } from '~/app/net/sessionRecovery';
import type { Meeting } from '../../records/Meeting';
import { parseMeetingKey } from '../../records/meetingKey';
import { MEETING_RECORD_NOT_FOUND, MeetingServiceError } from '../../records/MeetingServiceError';
import { recordNotFound } from '../service/ensureDetailFound';
import { meetingServiceLanguage } from '../service/sendToMeetingService';
import { loadAmtgDetail } from './loadAmtgDetail';
import { loadLiveDetail } from './loadLiveDetail';

const REFUSING_STATUSES: readonly unknown[] = [403, 404, 410];

/** The service knows no such record, or refuses it; after any other failure it may well be there. */
const isNoRecord = (error: unknown) =>
  REFUSING_STATUSES.includes(Object(error).statusCode) ||
  (error instanceof MeetingServiceError &&
    !isSessionError(error) &&
    (error.code === MEETING_RECORD_NOT_FOUND || error.responseData !== undefined));

/** Everything that the screen of a meeting shows. Of a bare number the user's own record comes first. */
export async function getMeeting(meetingId: string | number, wanted?: string): Promise<Meeting> {
  const language = meetingServiceLanguage(wanted);
  const { kind, id: text } = parseMeetingKey(meetingId);
  const id = Number(text);
  if (!Number.isSafeInteger(id) || id <= 0) throw recordNotFound(language);
  if (kind === 'live') return loadLiveDetail(id, language);
  try {
    return await loadAmtgDetail(id, language);
  } catch (error) {
    if (kind === 'amtg' || !isNoRecord(error)) throw error;
    return loadLiveDetail(id, language);
  }
}
