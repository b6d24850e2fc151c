import { listOf, recordOf } from '~/app/base/records/read';
import type { Meeting, MeetingMedia } from '../../records/Meeting';
import { normalizeLiveDetail, normalizeLiveRecord } from '../../records/normalizeLiveDetail';
import { normalizeMeetingList } from '../../records/normalizeMeeting';
import { parseMeetingAbstract } from '../../records/notes/parseMeetingNotes';
import type { ParsedTranscript } from '../../records/notes/parseMeetingTranscript';
import { isRestrictedMeeting, NETWORK_RESOURCE_ANCHOR_ID } from '../../records/ownership/isRestrictedMeeting';
import { tellsOfMeeting, unwrapLiveDetailReply } from '../../records/unwrapMeetingReply';
import { recordNotFound } from '../service/ensureDetailFound';
import { LIST_LIMIT_MS } from '../service/meetingLists';
import { meetingCall, meetingRequest } from '../service/meetingRequest';
import { meetingServicePaths as paths } from '../service/meetingServicePaths';
import { detailParts, type LoadPart } from './detailParts';
import { loadLiveNotes } from './loadLiveNotes';
import { loadMarginChanges } from './loadMarginChanges';
import { mergeMeetingContent } from './mergeMeetingContent';
import { readTranscript } from './readTranscript';

async function loadLiveTranscript(
  liveId: number,
  language: string,
  load: LoadPart,
): Promise<ParsedTranscript | null> {
  const ask = (path: string, more?: object) =>
    load('transcript', () =>
      meetingCall({ path, body: { liveId, ...more }, language }).then(readTranscript(language)),
    );
  const captions = await ask(paths.liveCaption, { isGetAllCaption: true });
  if (captions?.transcript.length) return captions;
  const written = await ask(paths.liveTranscript);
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
  if (!tellsOfMeeting(reply.data)) throw recordNotFound(language);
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

  const { load, failedParts } = detailParts();
  const [notes, abstract, transcript, replay, relatedMeetings, changes] = await Promise.all([
    hasNotes ? load('minutes', () => loadLiveNotes(liveId, language, { minutesOnly, load }), 0) : null,
    hasNotes ? load('minutes', () => ask(paths.liveAbstract, { resourceId: 0, digestType: 3 })) : null,
    hasReplayParts ? load('transcript', () => loadLiveTranscript(liveId, language, load)) : null,
    hasReplayParts ? load('media', () => ask(paths.liveRecord).then(normalizeLiveRecord)) : null,
    hasRelated
      ? load('related', () =>
          ask(paths.liveRecommendation).then((data) => normalizeMeetingList(data, locale)),
        )
      : null,
    hasReplayParts ? load('changes', () => loadMarginChanges(liveId, language)) : null,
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
    failedParts: failedParts(),
    hasMinutes: content.minutes.length > 0,
    hasAbstract: !!content.abstract,
    hasCaption: !!content.transcript?.length,
    hasPlayback: !!media,
  };
}
