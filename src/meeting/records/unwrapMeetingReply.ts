import { type Fields, isRecord, recordOf } from '~/app/base/records/read';
import { MeetingServiceError } from './MeetingServiceError';
import { asText, isPresent } from './rowValues';

/** The service refuses the whole of a meeting with these, and may tell about it all the same. */
const LIVE_DETAIL_ACCESS_CODES = [601110, 601114, 601115, 601133];

const refusal = (reply: Fields, name: string) =>
  new MeetingServiceError(asText(reply.bizMsg) || asText(reply.msg) || `${name}（${asText(reply.code)}）`, {
    responseData: reply,
  });

/** What a reply carries; throws when it is a refusal. */
export function unwrapMeetingReply(reply: unknown): unknown {
  if (!isRecord(reply)) throw new MeetingServiceError('会议接口返回数据格式错误');
  if ((reply.code ?? undefined) !== undefined && Number(reply.code) !== 0)
    throw refusal(reply, '会议接口错误');
  return 'data' in reply ? reply.data : reply;
}

export interface LiveDetailReply {
  data: Fields;
  /** Only of a meeting that is not open to this user. */
  accessMessage?: string;
  accessCode?: number;
}

/** The service answers for a meeting that is gone with an empty one. */
export const tellsOfMeeting = (data: Fields): boolean => {
  const { liveId, title, description } = recordOf(data.liveInfo);
  return [liveId, title, description].some(isPresent);
};

export function unwrapLiveDetailReply(reply: unknown): LiveDetailReply {
  if (!isRecord(reply)) throw new MeetingServiceError('会议详情返回数据格式错误');
  const code = Number(reply.code ?? 0);
  const data = recordOf(reply.data);
  if (code === 0) return { data };
  if (!LIVE_DETAIL_ACCESS_CODES.includes(code) || !tellsOfMeeting(data)) {
    throw refusal(reply, '会议详情接口错误');
  }
  return { data, accessMessage: asText(reply.bizMsg) || asText(reply.msg), accessCode: code };
}
