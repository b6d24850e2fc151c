import { parseUrl } from '~/app/base/links/parseUrl';
import { isRecord, recordOf } from '~/app/base/records/read';
import { askHost, hasHostMember } from '~/app/host/zlobject';

/** In full screen the page's own film goes on; in a small window the phone plays it. */
export type MeetingVideoMode = 'inlineFullscreen' | 'pictureInPicture';

export interface MeetingVideoRequest {
  requestId: string;
  mode: MeetingVideoMode;
  mediaUrl: string;
  pageUrl: string;
  posterUrl: string;
  title: string;
  /** In seconds. */
  currentTime: number;
  playing: boolean;
  /** Only of a stream. */
  isLive?: true;
}

const STATES = [
  'ready',
  'playing',
  'paused',
  'pictureInPictureStarted',
  'closed',
  'ended',
  'failed',
] as const;

/** What the phone reports of a film that it shows. */
export interface MeetingVideoState {
  requestId: string;
  state: (typeof STATES)[number];
  currentTime: number;
  playing: boolean;
  errorCode?: string;
}

const STATE_EVENT = 'orvex:meeting-video-state';

const hasDsBridge = () => typeof window.dsBridge?.call === 'function';

/** Phones with the old bridge may still refuse every film. */
export const hasNativeMeetingVideo = (): boolean => hasHostMember('openMeetingVideo') || hasDsBridge();

/** Phones answer with a truth, its text, or a record in either form. */
export function isAcceptedReply(reply: unknown): boolean {
  if (isRecord(reply)) return reply.accepted === true;
  if (typeof reply !== 'string') return reply === true || reply === 1;
  if (reply === 'true' || reply === '1') return true;
  try {
    return recordOf(JSON.parse(reply)).accepted === true;
  } catch {
    return false;
  }
}

function call(name: 'openMeetingVideo' | 'closeMeetingVideo', request: { requestId: string }): boolean {
  if (hasHostMember(name)) return isAcceptedReply(askHost(name, request));
  try {
    return isAcceptedReply(window.dsBridge?.call?.(`JSInterface.${name}`, request));
  } catch {
    return false;
  }
}

export const openNativeMeetingVideo = (request: MeetingVideoRequest): boolean =>
  call('openMeetingVideo', request);

export const closeNativeMeetingVideo = (requestId: string): boolean =>
  call('closeMeetingVideo', { requestId });

function parseMeetingVideoState(detail: unknown): MeetingVideoState | undefined {
  const { requestId, state, currentTime, playing, errorCode } = recordOf(detail);
  const known = STATES.find((name) => name === state);
  if (!requestId || typeof requestId !== 'string' || !known) return undefined;
  return {
    requestId,
    state: known,
    currentTime: Math.max(0, Number(currentTime) || 0),
    playing: playing === true,
    ...(errorCode ? { errorCode: String(errorCode) } : {}),
  };
}

export function subscribeMeetingVideoState(listener: (state: MeetingVideoState) => void): () => void {
  const hear = (event: Event) => {
    const state = parseMeetingVideoState((event as CustomEvent).detail);
    if (state) listener(state);
  };
  window.addEventListener(STATE_EVENT, hear);
  return () => window.removeEventListener(STATE_EVENT, hear);
}

/** "" for what the phone can't ask for by itself. */
export function toAbsoluteHttpUrl(address: string): string {
  const url = address.trim() ? parseUrl(address, window.location.href) : undefined;
  return url && /^https?:$/.test(url.protocol) ? url.href : '';
}
