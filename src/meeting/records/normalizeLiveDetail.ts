import { listOf, recordOf } from '~/app/base/records/read';
import { type Meeting, type MeetingMedia, RELATION } from './Meeting';
import { normalizeMeeting } from './normalizeMeeting';
import { NETWORK_RESOURCE_ANCHOR_ID } from './ownership/isRestrictedMeeting';
import { asText, isPresent, localizedText, presentOf, readFlag, numberOr } from './rowValues';
import { selectPlaybackSource } from './selectPlaybackSource';
import type { LiveDetailReply } from './unwrapMeetingReply';

interface Options {
  locale?: string;
}

/** The detail of a public meeting. */
export function normalizeLiveDetail(
  { data, accessMessage = '', accessCode }: LiveDetailReply,
  requestedId: number,
  { locale = 'zh-CN' }: Options = {},
): Meeting {
  const [live, member, access, functions] = [
    data.liveInfo,
    data.liveMember,
    data.joinAuthInfo,
    data.liveFunction,
  ].map(recordOf);
  const favorite = presentOf(member.isFavorite, live.isFavorite, data.isFavorite);
  const isLiveNow = Number(live.currentState) === 2;
  const stream = isLiveNow ? selectPlaybackSource(access) : undefined;
  const liveStreamUrl = isLiveNow ? stream?.url || asText(live.broadcastUrl) || undefined : undefined;
  const isNetworkAnchor = (anchor: unknown) =>
    Number(recordOf(anchor).anchorId) === NETWORK_RESOURCE_ANCHOR_ID;
  const meeting = normalizeMeeting(
    {
      ...live,
      liveId: presentOf(live.liveId, requestedId),
      broadcastUrl: liveStreamUrl,
      liveStreamUrl,
      liveStreamFormat: stream?.format,
      isVideoPlayBack: readFlag(functions.isVideoPlayBack, undefined),
      network:
        readFlag(presentOf(data.network, live.network), false) || listOf(live.anchors).some(isNetworkAnchor),
      relationType: RELATION.subscription,
      isFavorite: favorite,
      isNetworkResource: readFlag(presentOf(data.isNetworkResource, live.isNetworkResource), false),
      hasPermission: !accessMessage,
      accessCode,
      accessMessage,
      description: localizedText([live], ['description'], ['descriptionEn'], locale),
    },
    { locale },
  );
  return { ...meeting, isFavoriteKnown: isPresent(favorite) };
}

/** What a public meeting that is over can be played from. */
export function normalizeLiveRecord(reply: unknown): MeetingMedia {
  const record = recordOf(reply);
  const [broadcastUrl, downloadUrl, downloadUrlV2] = [
    record.broadcastUrl,
    record.downloadUrl,
    record.downloadUrlV2,
  ].map(asText);
  return {
    duration: numberOr(record.duration, 0),
    broadcastUrl,
    downloadUrl,
    downloadUrlV2,
    fileFormat: asText(record.fileFormat),
    fileName: asText(record.fileName),
    hasPlayback: !!(broadcastUrl || downloadUrlV2 || downloadUrl),
  };
}
