import { MEETING_NUMBER_MISSING, MEETING_TIME_MISSING, MeetingServiceError } from '../MeetingServiceError';
import {
  findMeetingCode,
  type MeetingInvitation,
  parseMeetingInvitation,
  plainMeetingCode,
} from './parseMeetingInvitation';

/** What the user has pasted, and what he has written himself. */
export interface AiListenForm {
  meetingInfo?: string;
  meetingUrl?: string;
  meetingCode?: string;
  /** UTC. */
  startTime?: string;
  endTime?: string;
  title?: string;
  password?: string;
  pwd?: string;
}

/** Throws, with a message for the user, when no number or no time can be made out. */
export function buildAiMeetingRequest(form: AiListenForm): MeetingInvitation {
  const invitation = (form.meetingInfo || form.meetingUrl || '').trim();
  const parsed = parseMeetingInvitation(invitation);
  const meetingCode =
    plainMeetingCode(form.meetingCode ?? '') || parsed?.meetingCode || findMeetingCode(invitation);
  if (!meetingCode) {
    const code = MEETING_NUMBER_MISSING;
    throw new MeetingServiceError('未识别到腾讯会议号，请粘贴完整会议邀请', { code });
  }
  const startTime = form.startTime || parsed?.startTime;
  const endTime = form.endTime || parsed?.endTime;
  if (!startTime || !endTime) {
    const code = MEETING_TIME_MISSING;
    throw new MeetingServiceError('未识别到会议时间，请粘贴包含日期和时间的完整邀请', { code });
  }
  const ownTitle = form.title?.trim() === invitation ? '' : form.title?.trim();
  return {
    title: parsed?.title || ownTitle || 'AI听会',
    meetingCode,
    startTime,
    endTime,
    pwd: parsed?.pwd || form.password || form.pwd || '',
  };
}
