import { type RefObject, useEffect, useEffectEvent, useRef, useState } from 'react';
import { translate } from '~/i18n/translate';
import { showToast } from '~/ui/showToast';
import type { MediaPlayback } from '../useMediaPlayback';
import { hasNativeMeetingVideo } from './nativeVideo';
import {
  type HandedFilm,
  type HandOffEnd,
  type HandOffState,
  NativeVideoHandOff,
} from './NativeVideoHandOff';
import {
  readWebPresentation,
  toggleElementFullscreen,
  togglePictureInPicture,
  watchWebPresentation,
  type WebPresentation,
} from './webPresentation';

const IN_PAGE: HandOffState = { isFullscreen: false, pictureInPicture: 'none' };

interface VideoPresentationOptions {
  media: RefObject<HTMLMediaElement | null>;
  /** Takes the whole screen along with its controls. */
  frame: RefObject<HTMLElement | null>;
  film: Omit<HandedFilm, 'video'>;
  playback: MediaPlayback;
  showControls: () => void;
}

const tellFailure = (what: 'fullscreenFailed' | 'pictureInPictureFailed') => (): void =>
  void showToast(translate(`meeting.playback.${what}`), { duration: 1500 });

/** Shows a film over the whole screen or in a small window: by the phone where it offers that, else by the web view. */
export function useVideoPresentation({
  media,
  frame,
  film,
  playback,
  showControls,
}: VideoPresentationOptions) {
  const { mediaUrl } = film;
  const handOff = useRef<NativeVideoHandOff>(undefined);
  const [native, setNative] = useState(IN_PAGE);
  const [web, setWeb] = useState<WebPresentation>();

  const filmNow = useEffectEvent(() => film);
  const onStarted = useEffectEvent(() => {
    playback.dropGuard();
    playback.pause();
  });
  const onEnded = useEffectEvent(({ seconds, shouldPlay, isClosed }: HandOffEnd) => {
    if (seconds !== undefined) playback.seek(seconds);
    if (isClosed) showControls();
    if (shouldPlay) void playback.play();
    else if (shouldPlay === false) playback.pause();
  });
  useEffect(() => {
    const [video, container] = [media.current, frame.current];
    if (!(video instanceof HTMLVideoElement) || !container) return undefined;
    const look = () => setWeb(readWebPresentation(container, video));
    const unwatch = watchWebPresentation(video, look);
    look();
    const page = {
      onChange: setNative,
      onStarted: () => onStarted(),
      onEnded: (end: HandOffEnd) => onEnded(end),
    };
    const mine = new NativeVideoHandOff({ ...filmNow(), video }, page);
    handOff.current = mine;
    return () => {
      unwatch();
      mine.end();
      handOff.current = undefined;
      setWeb(undefined);
    };
  }, [media, frame, mediaUrl]);

  const { isFullscreen: isByPhone, pictureInPicture } = native;
  useEffect(() => {
    const { classList } = document.documentElement;
    classList.toggle('meeting-inline-fullscreen-active', isByPhone);
    return () => classList.remove('meeting-inline-fullscreen-active');
  }, [isByPhone]);

  const toggleFullscreen = () => {
    const { current: container } = frame;
    const video = media.current as HTMLVideoElement | null;
    showControls();
    if (!container || !video) return;
    // Some web views stop a film that changes its place.
    playback.armGuard();
    if (handOff.current?.isFullscreen) return handOff.current.leaveFullscreen();
    if (handOff.current?.toggle('inlineFullscreen')) return;
    playback.dropGuard();
    toggleElementFullscreen(container, video).catch(tellFailure('fullscreenFailed'));
  };
  const toggleSmallWindow = () => {
    const video = media.current as HTMLVideoElement | null;
    showControls();
    if (!video || handOff.current?.toggle('pictureInPicture')) return;
    togglePictureInPicture(video).catch(tellFailure('pictureInPictureFailed'));
  };
  const canPhone = !!web && hasNativeMeetingVideo();
  return {
    hasFullscreen: canPhone || !!web?.hasFullscreen,
    hasPictureInPicture: canPhone || !!web?.hasPictureInPicture,
    isFullscreen: isByPhone || !!web?.isFullscreen,
    /** The page fills the screen itself, and shows the way back. */
    isByPhone,
    isPictureInPicture: pictureInPicture === 'active' || !!web?.isPictureInPicture,
    isPreparing: pictureInPicture === 'preparing',
    toggleFullscreen,
    togglePictureInPicture: toggleSmallWindow,
  };
}

export type VideoPresentation = ReturnType<typeof useVideoPresentation>;
