import { type RefObject, useEffect, useEffectEvent, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { IconButton } from '~/ui/controls/IconButton';
import { Icon } from '~/ui/icons/Icon';
import type { Meeting } from '../records/Meeting';
import { MediaControls } from './MediaControls';
import './MediaPlayer.css';
import { MeetingCover } from './MeetingCover';
import { isVideoMedia, recordingOf } from './playbackCandidates';
import { PresentationButtons } from './presentation/PresentationButtons';
import { useVideoPresentation } from './presentation/useVideoPresentation';
import { resolveMeetingCoverUrl } from './resolveMeetingCoverUrl';
import { takeRestoredPlace } from './takeRestoredPlace';
import { useControlsVisible } from './useControlsVisible';
import { useMediaPlayback } from './useMediaPlayback';

interface MediaPlayerProps {
  meeting: Meeting;
  candidates: readonly string[];
  mediaRef: RefObject<HTMLMediaElement | null>;
  startAt?: number;
  onTimeChange?: (seconds: number) => void;
}

/** Plays a film or a sound, with controls that look the same on every phone. */
export function MediaPlayer({ meeting, candidates, mediaRef, startAt = 0, onTimeChange }: MediaPlayerProps) {
  const { t } = useTranslation();
  const frame = useRef<HTMLDivElement>(null);
  const { media = {}, status } = meeting;
  const stream = (status === 'live' || media.isLive) && recordingOf(media.liveStreamUrl ?? '');
  const isStream = (address: string) => !!stream && recordingOf(address) === stream;
  const playback = useMediaPlayback(mediaRef, {
    candidates,
    knownDuration: media.duration ?? 0,
    startAt,
    isStream,
    onTimeChange,
  });
  const { address, toggle, events } = playback;
  const controls = useControlsVisible();
  const isLive = isStream(address);
  const presentation = useVideoPresentation({
    media: mediaRef,
    frame,
    film: {
      title: meeting.title,
      mediaUrl: address,
      posterUrl: resolveMeetingCoverUrl(meeting.iconId),
      isLive,
    },
    playback,
    showControls: controls.show,
  });
  const { isFullscreen, isByPhone, isPreparing } = presentation;
  const isVideo = isVideoMedia(
    address,
    isLive && media.liveStreamFormat ? { ...media, fileFormat: media.liveStreamFormat } : media,
  );
  const restore = useEffectEvent(() => {
    const place = takeRestoredPlace();
    if (place === undefined) return;
    playback.seek(place);
    controls.show();
  });
  useEffect(() => {
    if (isVideo) restore();
  }, [isVideo, address]);

  const hasFailed = playback.status === 'failed';
  const isAtStart = playback.status !== 'playing' && !playback.seconds;
  const element = { ref: mediaRef as RefObject<never>, preload: 'metadata', ...events };

  const classes = [
    'meeting-player',
    `meeting-player--${isVideo ? 'video' : 'audio'}`,
    isFullscreen && 'is-fullscreen',
    isByPhone && 'meeting-player--native-fullscreen',
  ];
  return (
    <div ref={frame} className={classes.filter(Boolean).join(' ')}>
      {/* The button below says the same to those who don't see the picture. */}
      <div
        className="meeting-player__stage"
        onPointerDown={controls.show}
        onMouseMove={controls.isVisible ? undefined : controls.show}
        onClick={toggle}
      >
        {isVideo ? (
          <video {...element} playsInline aria-label={t('meeting.playback.videoAria')} />
        ) : (
          <audio {...element} aria-label={t('meeting.playback.audioAria')} />
        )}
        {(isAtStart || !isVideo) && <MeetingCover meeting={meeting} icon={isVideo ? undefined : 'music'} />}
        {isPreparing && (
          <div className="meeting-player__preparing" role="status">
            <MeetingCover meeting={meeting} />
            <span>{t('meeting.playback.preparingPictureInPicture')}</span>
          </div>
        )}
        {isVideo && !isPreparing && playback.status === 'paused' && (
          <span className="meeting-player__sign" aria-hidden>
            <Icon name="play" size={28} />
          </span>
        )}
      </div>
      {isByPhone && (
        <IconButton
          icon="back"
          label={t('meeting.playback.backToPortrait')}
          className="meeting-player__back"
          onClick={presentation.toggleFullscreen}
        />
      )}
      {hasFailed && (
        <p className="meeting-player__failure" role="alert">
          {t('meeting.playback.loadFailed', {
            type: t(isLive ? 'meeting.playback.live' : 'meeting.playback.replay'),
          })}
        </p>
      )}
      <MediaControls
        playback={playback}
        isVisible={!isVideo || hasFailed || controls.isVisible}
        onTouch={controls.show}
      >
        <PresentationButtons of={presentation} />
      </MediaControls>
    </div>
  );
}
