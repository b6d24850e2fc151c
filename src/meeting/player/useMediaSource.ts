import { type RefObject, useEffectEvent, useLayoutEffect } from 'react';
import { isHlsUrl } from './playbackCandidates';

const PLAYLIST_TYPE = 'application/vnd.apple.mpegurl';

interface MediaSourceOptions {
  /** The address can't be played: by a playlist's own means, that is. Other faults reach the element's `onError`. */
  onFail: () => void;
  onReady?: () => void;
  /** With another number the same address is loaded anew. */
  attempt?: number;
}

/**
 * Gives an audio or video element what it plays, playlists included, and takes it away again: the element has no `src` of
 * its own.
 */
export function useMediaSource(
  media: RefObject<HTMLMediaElement | null>,
  address: string,
  { onFail, onReady, attempt = 0 }: MediaSourceOptions,
): void {
  const fail = useEffectEvent(onFail);
  const ready = useEffectEvent(() => onReady?.());

  useLayoutEffect(() => {
    const element = media.current;
    if (!element || !address) return undefined;
    const empty = () => {
      element.removeAttribute('src');
      element.load();
    };
    if (!isHlsUrl(address) || element.canPlayType(PLAYLIST_TYPE)) {
      element.setAttribute('src', address);
      return empty;
    }
    let isWanted = true;
    let stop: (() => void) | undefined;
    const callbacks = { onReady: () => isWanted && ready(), onFail: () => isWanted && fail() };
    import('./hlsLibrary').then(
      ({ startHls }) => {
        if (isWanted) stop = startHls(element, address, callbacks);
      },
      () => callbacks.onFail(),
    );
    return () => {
      isWanted = false;
      stop?.();
      empty();
    };
  }, [media, address, attempt]);
}
