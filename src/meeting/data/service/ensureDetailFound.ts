import { type Fields, isRecord } from '~/app/base/records/read';
import { MEETING_RECORD_NOT_FOUND, MeetingServiceError } from '../../records/MeetingServiceError';
import { asText } from '../../records/rowValues';
import { meetingServiceLanguage } from './sendToMeetingService';

const ENVELOPE = ['code', 'msg', 'bizMsg', 'success'];

export const recordNotFound = (language?: string): MeetingServiceError =>
  new MeetingServiceError(
    meetingServiceLanguage(language) === 'en-US' ? 'Record not found or deleted' : '记录不存在或已删除',
    { code: MEETING_RECORD_NOT_FOUND },
  );

/** The service answers for a deleted record with an empty one. */
export function ensureDetailFound(data: unknown, language?: string): Fields {
  if (isRecord(data) && data.success === false) {
    throw new MeetingServiceError(asText(data.msg) || '会议详情加载失败', { responseData: data });
  }
  if (!isRecord(data) || Object.keys(data).every((name) => ENVELOPE.includes(name)))
    throw recordNotFound(language);
  return data;
}
