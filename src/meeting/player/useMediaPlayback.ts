import { type RefObject, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { guardPlayback, type PlaybackResumeGuard } from './resumeGuard';
import { seekMedia } from './seekMedia';
import { useMediaSource } from './useMediaSource';

interface MediaPlaybackOptions {
  /** In the order to try them. Newer ones are taken once the film has failed. */
  candidates: readonly string[];
  /** What the service says, until the film itself is known. */
  knownDuration: number;
  startAt: number;
  /** Nobody can go back to where a stream was. */
  isStream: (address: string) => boolean;
  onTimeChange?: (seconds: number) => void;
}

const isInterrupted = (error: unknown) => error instanceof DOMException && error.name === 'AbortError';

/** Plays the first address that can be played, and goes on with the next one where that breaks off. */
export function useMediaPlayback(
  media: RefObject<HTMLMediaElement | null>,
  { candidates, knownDuration, startAt, isStream, onTimeChange }: MediaPlaybackOptions,
) {
  const [source, setSource] = useState({ addresses: candidates, index: 0, attempt: 0 });
  const [status, setStatus] = useState<'paused' | 'playing' | 'failed'>('paused');
  const [seconds, setSeconds] = useState(startAt);
  const [duration, setDuration] = useState(knownDuration);
  const address = source.addresses[source.index];
  const guard = useRef<PlaybackResumeGuard>(undefined);
  /** The reader's wish, which outlives a source that breaks off. */
  const isWanted = useRef(false);
  const place = useRef(startAt);

  const report = (next: number) => {
    setSeconds(next);
    onTimeChange?.(next);
  };
  const dropGuard = () => {
    guard.current?.drop();
    guard.current = undefined;
  };
  const tryNext = () => {
    place.current = isStream(address) ? 0 : seconds;
    if (source.index + 1 < source.addresses.length) setSource({ ...source, index: source.index + 1 });
    else setStatus('failed');
  };
  useMediaSource(media, address, {
    attempt: source.attempt,
    onFail: tryNext,
    onReady: () => setStatus((before) => (before === 'failed' ? 'paused' : before)),
  });
  useLayoutEffect(() => {
    if (place.current) seekMedia(media.current, place.current);
    place.current = 0;
  }, [media, source]);

  const play = async () => {
    isWanted.current = true;
    try {
      await media.current?.play();
    } catch (error) {
      // A pause that follows at once, or another source, is no failure; of a broken source the element tells itself.
      if (isInterrupted(error) || media.current?.error) return;
      isWanted.current = false;
      setStatus('failed');
    }
  };
  const pause = () => {
    isWanted.current = false;
    setStatus('paused');
    media.current?.pause();
  };
  const toggle = () => {
    const isPlaying = !media.current?.paused || guard.current?.isInterrupted;
    dropGuard();
    if (isPlaying && status !== 'failed') return pause();
    // Phones let a film begin only within the tap.
    if (status === 'failed') {
      flushSync(() => {
        place.current = isStream(address) ? 0 : seconds;
        setSource({ addresses: candidates, index: 0, attempt: source.attempt + 1 });
        setStatus('paused');
      });
    }
    void play();
  };
  const seek = (to: number) => {
    report(to);
    seekMedia(media.current, to);
  };

  useEffect(() => () => guard.current?.drop(), []);

  return {
    address,
    status,
    seconds,
    duration,
    toggle,
    play,
    pause,
    seek,
    dropGuard,
    /** Before the film is shown in another way. */
    armGuard: () => {
      dropGuard();
      const { current } = media;
      guard.current = current ? guardPlayback(current, () => setStatus('paused')) : undefined;
    },
    /** For the audio or video element. */
    events: {
      onLoadedMetadata: () => {
        const length = media.current?.duration ?? 0;
        if (Number.isFinite(length) && length > 0) setDuration(length);
        if (isWanted.current && media.current?.paused) void play();
      },
      onTimeUpdate: () => {
        const now = Math.max(0, Math.floor(media.current?.currentTime ?? 0));
        if (now !== seconds) report(now);
      },
      onPlay: () => {
        dropGuard();
        setStatus('playing');
      },
      onPause: () => {
        // A source that breaks off pauses, too: that it has failed is told by `onError`.
        if (media.current?.error || guard.current?.answerPause()) return;
        isWanted.current = false;
        setStatus('paused');
      },
      onEnded: () => {
        dropGuard();
        isWanted.current = false;
        setStatus('paused');
        report(media.current?.duration || duration);
      },
      onError: tryNext,
    },
  };
}

export type MediaPlayback = ReturnType<typeof useMediaPlayback>;
