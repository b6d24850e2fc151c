import { type Fields, listOf, recordOf } from '~/app/base/records/read';
import { chineseDayText, clockRange, toBeijingDateTime } from './beijingTime';
import { type Meeting, type MeetingPage, type MeetingStatus, RELATION } from './Meeting';
import { formatMeetingKey } from './meetingKey';
import { asText, isPresent, localizedText, presentOf, readFlag, numberOr, whenTrue } from './rowValues';

const DEFAULT_LOCALE = 'zh-CN';

const SOURCES: Record<number, string> = {
  1: 'Zolt 会议',
  2: 'AI听会',
  3: '网络资源',
  4: 'Zolt路演',
  5: '私人会议',
  6: '录音上传',
};

export const MEETING_STATUS_LABELS: Record<MeetingStatus, string> = {
  bookable: '可预约',
  live: '直播中',
  replay: '精彩回放',
  file: '文件',
  processing: '处理中',
};

const PROCESSING_LABELS: Record<string, string> = {
  11: '等待入会',
  20: '会议进行中',
  22: '入会失败 · 暂不支持特邀会议',
  23: '入会失败 · 密码错误或会议已取消',
  26: '入会失败 · 入会异常',
  40: '处理中',
  50: '处理失败',
  '-1': '处理异常',
};

const FINISHED = [51, 52, 53, 59];
/** A subscription points to a public meeting; these have no other one behind them. */
const OWN_RELATIONS: readonly number[] = [
  RELATION.upload,
  RELATION.aiListen,
  RELATION.networkResource,
  RELATION.privateMeeting,
  RELATION.recording,
];

const STATE_STATUS: Record<number, MeetingStatus> = { 1: 'bookable', 2: 'live', 3: 'replay' };

interface Options {
  locale?: string;
  /** In the user's own lists a roadshow stands because it was subscribed to. */
  assumeRoadshowSubscribed?: boolean;
}

interface StatusFacts {
  relation: number;
  currentState: number;
  hasContent: boolean;
}

function statusOf(row: Fields, { relation, currentState, hasContent }: StatusFacts): MeetingStatus {
  const isOwn = OWN_RELATIONS.includes(relation);
  const serviceStatus = numberOr(row.status, 0);
  const { captionStatus, summaryStatus, abstractStatus } = recordOf(row.generationStatus);
  const isGenerating = [captionStatus, summaryStatus, abstractStatus].some(
    (step) => step === 1 || step === '1',
  );
  const isFinished = FINISHED.includes(serviceStatus);
  if (isOwn && ((serviceStatus !== 0 && !isFinished) || isGenerating)) return 'processing';
  if (STATE_STATUS[currentState]) return STATE_STATUS[currentState];
  if (hasContent || isFinished) return 'replay';
  return isOwn ? 'file' : 'bookable';
}

/** What lists show besides; the last step of whoever makes a meeting. */
export function toListEntry(meeting: Omit<Meeting, 'label' | 'canOpen' | 'canListen'>): Meeting {
  const canOpen = meeting.permission !== 'denied';
  return {
    ...meeting,
    label: MEETING_STATUS_LABELS[meeting.status] ?? '会议',
    canOpen,
    canListen: canOpen && meeting.status !== 'processing',
  };
}

/** A row of the service, whose members may lie flat or in `body`, `detail` and `liveInfo`. */
export function normalizeMeeting(
  value: unknown,
  { locale = DEFAULT_LOCALE, assumeRoadshowSubscribed = false }: Options = {},
): Meeting {
  const row = recordOf(value);
  const [body, detail, live] = [row.body, row.detail, row.liveInfo].map(recordOf);
  const first = (name: string) => presentOf(row[name], detail[name], body[name], live[name]);
  const text = (chinese: string[], english = chinese.map((name) => `${name}En`)) =>
    localizedText([row, body, detail, live], chinese, english, locale);
  const textOrNone = (...names: string[]) => text(names) || undefined;

  const relation = numberOr(presentOf(row.relationType, body.relationType), 0);
  const [amtgId, liveId] = [first('amtgId'), first('liveId')];
  const startTime = toBeijingDateTime(first('startTime') ?? row.createTime);
  const endTime = toBeijingDateTime(first('endTime'));
  const date = startTime.slice(0, 10);
  const currentState = numberOr(first('currentState'), 0);
  const generation = recordOf(row.generationStatus);
  const isReady = (step: unknown) => whenTrue(step === 2);

  const hasPlayback = readFlag(
    presentOf(
      row.hasPlayback,
      isReady(row.mediaStatus),
      isReady(body.mediaStatus),
      whenTrue(!!row.broadcastUrl),
    ),
    false,
  );
  const hasCaption = readFlag(
    presentOf(row.hasCaption, isReady(generation.captionStatus), row.isCaptionGenerated),
    false,
  );
  const hasMinutes = readFlag(presentOf(row.hasMinutes, isReady(generation.summaryStatus)), false);
  const hasAbstract = readFlag(presentOf(row.hasAbstract, isReady(generation.abstractStatus)), false);
  const hasContent = hasPlayback || hasCaption || hasMinutes || hasAbstract;
  const status = statusOf(row, { relation, currentState, hasContent });
  const code = presentOf(row.meetingCode, detail.meetingCode, body.meetingCode);

  return toListEntry({
    ...row,
    id: isPresent(amtgId)
      ? formatMeetingKey('amtg', amtgId)
      : formatMeetingKey('live', presentOf(liveId, row.id)),
    amtgId: isPresent(amtgId) ? numberOr(amtgId, 0) : undefined,
    liveId: isPresent(liveId) ? numberOr(liveId, asText(liveId)) : undefined,
    title: text(['title']) || '未命名会议',
    meetingCode: relation === RELATION.aiListen ? asText(code) : (row.meetingCode as string | undefined),
    startTime,
    endTime,
    date,
    dateText: chineseDayText(date),
    time: asText(row.time) || asText(row.timeLabel) || clockRange(startTime, endTime),
    currentState,
    amtgStatus: presentOf(row.amtgStatus, row.status, detail.status, body.status) as Meeting['amtgStatus'],
    status,
    processingLabel:
      status === 'processing' ? (PROCESSING_LABELS[asText(row.status)] ?? PROCESSING_LABELS[40]) : undefined,
    source: asText(row.source) || (SOURCES[relation] ?? SOURCES[RELATION.upload]),
    topic: asText(presentOf(row.topic, listOf(row.tags)[0])) || undefined,
    type: textOrNone('type', 'meetingType', 'columnTitle'),
    meetingType: textOrNone('meetingType', 'columnTitle'),
    industry: textOrNone('industry'),
    organization: textOrNone('organization'),
    people: textOrNone('people', 'anchorDisplayName', 'anchorName', 'organization'),
    venue: textOrNone('venue'),
    participants: Array.isArray(row.participants) ? row.participants.map(asText) : undefined,
    summary: textOrNone('summary', 'digest', 'liveDigest', 'liveAbstract', 'description'),
    isFavorite: readFlag(presentOf(row.isFavorite, recordOf(row.liveMember).isFavorite), false),
    isSubscribed: assumeRoadshowSubscribed && relation === RELATION.subscription,
    hasPlayback,
    hasCaption,
    hasMinutes,
    hasAbstract,
    permission: row.hasPermission === false || row.isWhiteLogo === true ? 'denied' : 'allowed',
    network: readFlag(row.network, false) || relation === RELATION.networkResource,
    isNetworkResource: readFlag(row.isNetworkResource, false),
    aiListen: readFlag(
      presentOf(row.aiListen, row.isAddedToAiListen, whenTrue(relation === RELATION.aiListen)),
      false,
    ),
  });
}

/** Lists come under several names, or as they are. */
export function normalizeMeetingPage(reply: unknown, requestedPage = 1, options: Options = {}): MeetingPage {
  const data = recordOf(reply);
  const rows = [data.list, data.records, data.rows, reply].find(Array.isArray) ?? [];
  const total = numberOr(presentOf(data.totalSize, data.totalCount, data.total), rows.length);
  const pageSize = numberOr(presentOf(data.pageSize), Math.max(1, rows.length));
  return {
    list: rows.map((row) => normalizeMeeting(row, options)),
    total,
    pageNum: numberOr(presentOf(data.pageNum, data.pageNo), requestedPage),
    pageSize,
    totalPage: numberOr(
      presentOf(data.totalPage, data.pages),
      Math.max(1, Math.ceil(total / (pageSize || 1))),
    ),
  };
}

/** Related meetings; rows that lead nowhere are dropped. */
export function normalizeMeetingList(reply: unknown, options: Options = {}): Meeting[] {
  const rows = Array.isArray(reply) ? reply : listOf(recordOf(reply).list);
  return rows
    .map((row) => normalizeMeeting(row, options))
    .filter(({ liveId, amtgId }) => liveId || amtgId !== undefined);
}

export function normalizeAmtgDetail(reply: unknown, amtgId: number, options: Options = {}): Meeting {
  const data = recordOf(reply);
  return normalizeMeeting({ ...data, amtgId: presentOf(data.amtgId, amtgId) }, options);
}
