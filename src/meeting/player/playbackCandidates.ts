import type { Meeting, MeetingMedia } from '../records/Meeting';
import { isOwnRecord } from '../records/meetingKey';

/** Whether an address names an HLS playlist. */
export const isHlsUrl = (address: string): boolean => /\.m3u8(?:\?|$)/i.test(address);

/** Services sign an address anew each time that they tell it; what it names is the same recording. */
export const recordingOf = (address: string): string => address.trim().replace(/\?.*/s, '');

/** What a meeting can be played from, in the order to try it. */
export function listPlaybackCandidates(media: MeetingMedia): string[] {
  const { isLive, liveStreamUrl, downloadUrlV2, downloadUrl, broadcastUrl } = media;
  const stream = isLive ? (liveStreamUrl?.trim() ?? '') : '';
  const named = [stream, downloadUrlV2, downloadUrl, broadcastUrl].flatMap(
    (address) => address?.trim() || [],
  );
  const addresses = [...new Set(named)];
  // A file plays everywhere and can be wound on without waiting.
  return stream ? addresses : addresses.sort((a, b) => Number(isHlsUrl(a)) - Number(isHlsUrl(b)));
}

/** Nothing while the meeting hasn't begun, or isn't this user's to hear. */
export function playbackCandidates({ id, permission, network, currentState, media }: Meeting): string[] {
  const isOpen = isOwnRecord(id) || (!network && (currentState === 2 || currentState === 3));
  return media && isOpen && permission !== 'denied' ? listPlaybackCandidates(media) : [];
}

const AUDIO_FORMATS = ['mp3', 'wav', 'm4a', 'aac', 'flac', 'ogg', 'wma', 'audio'];
const VIDEO_FORMATS = ['mp4', 'mov', 'avi', 'mkv', 'webm', 'm4v', 'm3u8', 'hls', 'flv', 'rtmp', 'video'];
const VIDEO_FILE = /\.(?:mp4|mov|avi|mkv|webm|m4v|m3u8|flv|rtmp)(?:\?|$)/i;
/** How a meeting was broadcast, by the service's numbers: these have no picture. */
const AUDIO_ONLY_MODELS = [45, 55, 60, 70];
const EITHER_MODEL = 30;

/** Whether there is something to see, not only to hear. */
export function isVideoMedia(
  address: string,
  { liveModel, liveStreamType = '', fileFormat = '' }: MeetingMedia,
): boolean {
  const model = Number(liveModel);
  if (AUDIO_ONLY_MODELS.includes(model)) return false;
  if (model === EITHER_MODEL && liveStreamType.toLowerCase() === 'audio') return false;
  const format = fileFormat.toLowerCase();
  if (AUDIO_FORMATS.includes(format)) return false;
  return VIDEO_FORMATS.includes(format) || VIDEO_FILE.test(address);
}
