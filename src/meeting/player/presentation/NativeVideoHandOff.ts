import {
  closeNativeMeetingVideo,
  type MeetingVideoMode,
  type MeetingVideoRequest,
  type MeetingVideoState,
  openNativeMeetingVideo,
  subscribeMeetingVideoState,
  toAbsoluteHttpUrl,
} from './nativeVideo';

/** By then a phone that has taken a film has begun to show it, or never will. */
const START_MS = 15_000;

export interface HandOffState {
  isFullscreen: boolean;
  pictureInPicture: 'none' | 'preparing' | 'active';
}

export interface HandedFilm {
  video: HTMLVideoElement;
  /** As one hears of it in the window of the phone. */
  title: string;
  mediaUrl: string;
  posterUrl: string;
  isLive: boolean;
}

export interface HandOffEnd {
  /** How far it has got, if it has played and one can go there. */
  seconds: number | undefined;
  /** Nothing when the page's own film has never stopped. */
  shouldPlay: boolean | undefined;
  /** By the reader. */
  isClosed: boolean;
}

/** What the page's player does meanwhile. */
interface HandOffPage {
  onChange: (state: HandOffState) => void;
  /** The phone plays now. */
  onStarted: () => void;
  /** It has given the film back. */
  onEnded: (end: HandOffEnd) => void;
}

interface FloatingWindow {
  request: MeetingVideoRequest;
  isActive: boolean;
  timer: ReturnType<typeof setTimeout>;
}

let count = 0;

/** Hands one film to the phone, which shows it over the whole screen or in a window of its own, and takes it back. */
export class NativeVideoHandOff {
  private fullscreen: MeetingVideoRequest | undefined;
  private floating: FloatingWindow | undefined;
  private readonly unsubscribe = subscribeMeetingVideoState((state) => this.hear(state));

  constructor(
    private readonly film: HandedFilm,
    private readonly page: HandOffPage,
  ) {}

  get isFullscreen(): boolean {
    return !!this.fullscreen;
  }

  /** Shows the film in that way, or ends it; false when the phone can't and the page is to do it itself. */
  toggle(mode: MeetingVideoMode): boolean {
    if (this.floating) {
      // It has taken the film, and is told again only once it shows it. What follows comes as a report.
      if (mode === 'inlineFullscreen' || this.floating.isActive) {
        closeNativeMeetingVideo(this.floating.request.requestId);
      }
      return true;
    }
    const request = this.requestFor(mode);
    if (!request || !openNativeMeetingVideo(request)) return false;
    if (mode === 'inlineFullscreen') this.fullscreen = request;
    else this.floating = { request, isActive: false, timer: setTimeout(() => this.giveUp(), START_MS) };
    this.tell();
    return true;
  }

  leaveFullscreen(): void {
    if (this.fullscreen) closeNativeMeetingVideo(this.fullscreen.requestId);
    this.fullscreen = undefined;
    this.tell();
  }

  /** The film or its player goes. */
  end(): void {
    this.unsubscribe();
    if (this.floating) {
      clearTimeout(this.floating.timer);
      closeNativeMeetingVideo(this.floating.request.requestId);
      this.floating = undefined;
    }
    this.leaveFullscreen();
  }

  private requestFor(mode: MeetingVideoMode): MeetingVideoRequest | undefined {
    const { video, title, isLive, ...addresses } = this.film;
    const mediaUrl = toAbsoluteHttpUrl(addresses.mediaUrl);
    if (!mediaUrl) return undefined;
    count += 1;
    return {
      requestId: `meeting-video-${Date.now()}-${count}`,
      mode,
      mediaUrl,
      pageUrl: window.location.href,
      posterUrl: toAbsoluteHttpUrl(addresses.posterUrl),
      title,
      currentTime: Math.max(0, video.currentTime || 0),
      playing: !video.paused && !video.ended,
      ...(isLive && { isLive }),
    };
  }

  private tell(): void {
    this.page.onChange({
      isFullscreen: this.isFullscreen,
      pictureInPicture: this.floating ? (this.floating.isActive ? 'active' : 'preparing') : 'none',
    });
  }

  private giveUp(): void {
    const { requestId } = this.floating!.request;
    closeNativeMeetingVideo(requestId);
    // Its own report may have ended the matter.
    this.hear({ requestId, state: 'failed', currentTime: 0, playing: false, errorCode: 'timeout' });
  }

  private hear(report: MeetingVideoState): void {
    const { requestId, state } = report;
    if (requestId === this.fullscreen?.requestId && (state === 'closed' || state === 'failed')) {
      this.fullscreen = undefined;
      this.tell();
    }
    if (requestId !== this.floating?.request.requestId) return;
    if (state === 'pictureInPictureStarted') {
      clearTimeout(this.floating.timer);
      this.floating.isActive = true;
      this.page.onStarted();
      this.tell();
    } else if (state === 'closed' || state === 'ended' || state === 'failed') {
      this.takeBack(this.floating, report);
    }
  }

  private takeBack(
    floating: FloatingWindow,
    { requestId, state, currentTime, playing, errorCode }: MeetingVideoState,
  ) {
    clearTimeout(floating.timer);
    this.floating = undefined;
    if (state === 'failed') {
      const details = { requestId, errorCode: errorCode ?? 'unknown' };
      console.warn('[OrvexMeetingVideo][PiP] start failed', details);
    }
    const playsOn = state === 'closed' || (state === 'failed' ? floating.request.playing : playing);
    this.page.onEnded({
      // What never started has left the page's own film alone.
      seconds: floating.isActive && !this.film.isLive ? currentTime : undefined,
      shouldPlay: floating.isActive ? playsOn : undefined,
      isClosed: state === 'closed',
    });
    this.tell();
  }
}
