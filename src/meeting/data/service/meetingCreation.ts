import { type Fields, recordOf } from '~/app/base/records/read';
import { createOnce } from '~/app/net/createOnce';
import { toBeijingDateTime } from '../../records/beijingTime';
import { buildPendingAiMeeting } from '../../records/buildPendingAiMeeting';
import { type Meeting, RELATION } from '../../records/Meeting';
import { MeetingServiceError } from '../../records/MeetingServiceError';
import { asText, presentOf } from '../../records/rowValues';
import { type AiListenForm, buildAiMeetingRequest } from '../../records/tasks/buildAiMeetingRequest';
import { getMeetings } from './meetingLists';
import { meetingCall } from './meetingRequest';
import { meetingServicePaths as paths } from './meetingServicePaths';

/**
 * The forms stay open until there is an answer, so there has to be an end. The phone's sheet waits five seconds longer.
 */
const timeoutMs = 115_000;

/** The assistant is to join an online meeting; fails before anything is sent when the invitation lacks something. */
export async function createAiMeeting({
  language,
  ...form
}: AiListenForm & { language?: string }): Promise<Meeting> {
  const meetingInfo = buildAiMeetingRequest(form);
  const { meetingCode, startTime } = meetingInfo;
  const create = async () => {
    const data = await meetingCall({
      path: paths.amtgCreateAiMeeting,
      // The service spells it so.
      body: { addType: 2, conLable: 1, sourceType: 1, meetingInfo },
      language,
      timeoutMs,
      writes: true,
    });
    const { amtgId, id } = recordOf(data);
    const newId = Number(presentOf(amtgId, id, data));
    if (!(newId > 0 && Number.isFinite(newId))) {
      throw new MeetingServiceError('创建 AI 听会未返回有效会议 ID');
    }
    return buildPendingAiMeeting({ ...meetingInfo, amtgId: newId });
  };
  const find = async () => {
    const { list } = await getMeetings({ scope: 'ai', language });
    const start = toBeijingDateTime(startTime);
    return list.find((one) => one.meetingCode === meetingCode && one.startTime === start);
  };
  return createOnce(['AI meeting', meetingCode, startTime], find, create);
}

interface MediaLink {
  originalUrl?: string;
  url?: string;
  language?: string;
}

/** What the service finds behind a link. */
export async function parseMediaUrl({ originalUrl, url, language }: MediaLink): Promise<Fields> {
  const link = originalUrl || url;
  if (!link) throw new MeetingServiceError('请输入媒体链接');
  const body = { originalUrl: link };
  const data = await meetingCall({ path: paths.amtgParseMediaUrl, body, language, timeoutMs });
  return { ...recordOf(data), originalUrl: link };
}

export interface MediaUrlTask {
  originalUrl: string;
  mediaUrl?: string;
  mediaType?: string;
  title?: string;
  referer?: string;
  extractMode?: string | number;
  needPreParse?: boolean;
  language?: string;
}

export async function createMediaUrlTask({
  originalUrl,
  mediaUrl,
  mediaType = 'video',
  title,
  referer,
  extractMode,
  needPreParse,
  language,
}: MediaUrlTask): Promise<Meeting> {
  const create = async () => {
    const data = await meetingCall({
      path: paths.amtgCreateMediaUrlTask,
      body: { originalUrl, mediaUrl, mediaType, title, referer, extractMode, needPreParse, sourceType: 1 },
      language,
      timeoutMs,
      writes: true,
    });
    const amtgId = asText(presentOf(recordOf(data).amtgId, data));
    if (!amtgId) throw new MeetingServiceError('链接转写任务未返回会议 ID');
    return buildPendingAiMeeting({ amtgId, title: title || '网络资源转记任务', source: '网络资源' });
  };
  /** Lists don't tell the link. A title comes again on other days. */
  const find = async () => {
    const { list } = await getMeetings({ scope: 'mine', timeMode: 'today', language });
    return list.find((one) => one.relationType === RELATION.networkResource && one.title === title);
  };
  return createOnce(['film', originalUrl, title], find, create);
}
