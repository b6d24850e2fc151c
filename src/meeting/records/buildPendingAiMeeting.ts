import { chineseDayText, clockRange, toBeijingDateTime } from './beijingTime';
import { type Meeting, RELATION } from './Meeting';
import { formatMeetingKey } from './meetingKey';
import { toListEntry } from './normalizeMeeting';
import { numberOr } from './rowValues';

interface NewTask {
  amtgId: unknown;
  title?: string;
  meetingCode?: string;
  /** UTC, as sent to the service. */
  startTime?: string;
  endTime?: string;
  source?: string;
}

const RELATION_OF: Record<string, number> = {
  AI听会: RELATION.aiListen,
  录音上传: RELATION.recording,
  网络资源: RELATION.networkResource,
};

/** Stands in the lists until the service knows of the new task. */
export function buildPendingAiMeeting({
  amtgId,
  title = '',
  meetingCode = '',
  startTime: start = '',
  endTime: end = '',
  source = 'AI听会',
}: NewTask): Meeting {
  const isAiListen = source === 'AI听会';
  const isNetwork = source === '网络资源';
  const [startTime, endTime] = [toBeijingDateTime(start), toBeijingDateTime(end)];
  const date = startTime.slice(0, 10);
  return toListEntry({
    relationType: RELATION_OF[source],
    id: formatMeetingKey('amtg', amtgId),
    amtgId: numberOr(amtgId, 0),
    liveId: '',
    title: title || 'AI听会',
    meetingCode: (isAiListen && meetingCode) || undefined,
    startTime,
    endTime,
    date,
    dateText: chineseDayText(date),
    time: clockRange(startTime, endTime),
    status: 'processing',
    currentState: 0,
    processingLabel: '处理中',
    source,
    aiListen: isAiListen,
    topic: title || 'AI听会',
    type: isNetwork ? '网络资源' : '腾讯会议',
    organization: isNetwork ? '外部资源' : '个人会议',
    people: meetingCode || '待识别',
    summary: '任务已创建，正在生成会议内容。',
    isFavorite: false,
    isSubscribed: isAiListen,
    hasPlayback: false,
    hasCaption: false,
    hasMinutes: false,
    hasAbstract: false,
    permission: 'allowed',
    network: isNetwork,
    isNetworkResource: false,
  });
}
