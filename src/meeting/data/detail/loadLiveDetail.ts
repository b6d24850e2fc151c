import { listOf, recordOf } from '~/app/base/records/read';
import type { Meeting, MeetingMedia } from '../../records/Meeting';
import { normalizeLiveDetail, normalizeLiveRecord } from '../../records/normalizeLiveDetail';
import { normalizeMeetingList } from '../../records/normalizeMeeting';
import { parseMeetingAbstract } from '../../records/notes/parseMeetingNotes';
import type { ParsedTranscript } from '../../records/notes/parseMeetingTranscript';
import { isRestrictedMeeting, NETWORK_RESOURCE_ANCHOR_ID } from '../../records/ownership/isRestrictedMeeting';
import { unwrapLiveDetailReply } from '../../records/unwrapMeetingReply';
import { LIST_LIMIT_MS } from '../service/meetingLists';
import { meetingCall, meetingRequest } from '../service/meetingRequest';
import { meetingServicePaths as paths } from '../service/meetingServicePaths';
import { optionalMeetingPart } from '../service/withMeetingTimeout';
import { loadLiveNotes } from './loadLiveNotes';
import { loadMarginChanges } from './loadMarginChanges';
import { mergeMeetingContent } from './mergeMeetingContent';
import { readTranscript } from './readTranscript';

async function loadLiveTranscript(liveId: number, language: string): Promise<ParsedTranscript | null> {
  const ask = (path: string, label: string, more?: object) =>
    optionalMeetingPart(
      () => meetingCall({ path, body: { liveId, ...more }, language }).then(readTranscript(language)),
      label,
    );
  const captions = await ask(paths.liveCaption, '会议字幕加载', { isGetAllCaption: true });
  if (captions?.transcript.length) return captions;
  const written = await ask(paths.liveTranscript, '会议转写加载');
  return written?.transcript.length ? written : captions;
}

interface Playback {
  /** Of a live meeting, or "". */
  stream: string;
  replay: MeetingMedia | null;
  isLive: boolean;
}

function mediaOf(record: Meeting, { stream, replay, isLive }: Playback): MeetingMedia | undefined {
  if (!replay?.hasPlayback && !stream) return undefined;
  const { liveStreamFormat, liveModel, liveStreamType } = record;
  return {
    ...(stream && { fileFormat: liveStreamFormat }),
    ...replay,
    broadcastUrl: replay?.broadcastUrl || stream,
    isLive,
    liveStreamUrl: stream,
    liveStreamFormat,
    liveModel,
    liveStreamType,
    hasPlayback: true,
  };
}

/** A public meeting with everything around it; each part may be missing, but the meeting itself. */
export async function loadLiveDetail(liveId: number, language: string): Promise<Meeting> {
  const locale = { locale: language };
  const reply = unwrapLiveDetailReply(
    await meetingRequest({
      path: paths.liveDetail,
      body: { id: liveId, deviceType: 6 },
      language,
      timeoutMs: LIST_LIMIT_MS,
    }),
  );
  const record = normalizeLiveDetail(reply, liveId, locale);
  const { status, network } = record;
  const isLive = status === 'live';
  const isRestricted = isRestrictedMeeting(record);
  const firstAnchor = recordOf(listOf(recordOf(reply.data.liveInfo).anchors)[0]);
  const minutesOnly = Number(firstAnchor.anchorId) === NETWORK_RESOURCE_ANCHOR_ID;
  const hasNotes = isRestricted || (status !== 'bookable' && !isLive);
  const hasReplayParts = !network && !isRestricted && status === 'replay';
  const hasRelated = !isRestricted && (isLive || status === 'bookable' || status === 'replay');
  const ask = (path: string, more?: object) => meetingCall({ path, body: { liveId, ...more }, language });

  const [notes, abstract, transcript, replay, relatedMeetings, changes] = await Promise.all([
    hasNotes ? loadLiveNotes(liveId, language, minutesOnly).catch(() => null) : null,
    hasNotes
      ? optionalMeetingPart(() => ask(paths.liveAbstract, { resourceId: 0, digestType: 3 }), '会议摘要加载')
      : null,
    hasReplayParts ? optionalMeetingPart(() => loadLiveTranscript(liveId, language), '会议字幕加载') : null,
    hasReplayParts
      ? optionalMeetingPart(() => ask(paths.liveRecord).then(normalizeLiveRecord), '会议回放加载')
      : null,
    hasRelated
      ? optionalMeetingPart(
          () => ask(paths.liveRecommendation).then((data) => normalizeMeetingList(data, locale)),
          '相关推荐加载',
        )
      : null,
    hasReplayParts ? optionalMeetingPart(() => loadMarginChanges(liveId, language), '边际变化加载') : null,
  ]);

  const content = mergeMeetingContent({
    notes,
    abstract: parseMeetingAbstract(abstract, locale),
    transcript,
    changes: changes?.length ? [{ category: '', entries: changes }] : undefined,
  });
  const stream = isLive && !isRestricted ? record.liveStreamUrl || record.broadcastUrl || '' : '';
  const media = isRestricted ? undefined : mediaOf(record, { stream, replay, isLive });
  return {
    ...record,
    ...(isRestricted && {
      liveStreamUrl: undefined,
      broadcastUrl: undefined,
      liveStreamFormat: undefined,
      liveModel: undefined,
      liveStreamType: undefined,
    }),
    content,
    media,
    relatedMeetings: relatedMeetings ?? [],
    hasMinutes: content.minutes.length > 0,
    hasAbstract: !!content.abstract,
    hasCaption: !!content.transcript?.length,
    hasPlayback: !!media,
  };
}
