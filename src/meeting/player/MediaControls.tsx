import type { CSSProperties, ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { IconButton } from '~/ui/controls/IconButton';
import { formatMediaClock } from './formatMediaClock';
import './MediaControls.css';
import type { MediaPlayback } from './useMediaPlayback';

interface MediaControlsProps {
  playback: MediaPlayback;
  isVisible: boolean;
  onTouch: () => void;
  /** Further buttons. */
  children?: ReactNode;
}

/** Play, the place in the film, and how long it is. */
export function MediaControls({ playback, isVisible, onTouch, children }: MediaControlsProps) {
  const { t } = useTranslation();
  const { status, seconds, duration, toggle, seek } = playback;
  const isPlaying = status === 'playing';
  const at = Math.min(seconds, duration);
  const played = duration ? Math.min(100, (seconds / duration) * 100) : 0;
  const clock = `${formatMediaClock(seconds)} / ${formatMediaClock(duration)}`;
  return (
    <div
      className={`meeting-player__controls${isVisible ? '' : ' is-hidden'}`}
      onPointerDown={onTouch}
      // Whoever comes by keyboard finds them, too.
      onFocus={onTouch}
      onKeyDown={onTouch}
    >
      <IconButton
        icon={isPlaying ? 'pause' : 'play'}
        label={t(isPlaying ? 'meeting.playback.pause' : 'meeting.playback.play')}
        onClick={() => {
          onTouch();
          toggle();
        }}
      />
      <input
        type="range"
        className="meeting-player__progress"
        min={0}
        max={duration}
        step={0.1}
        value={at}
        disabled={!duration}
        aria-label={t('meeting.playback.progress')}
        aria-valuetext={clock}
        style={{ '--played': `${played}%` } as CSSProperties}
        onChange={({ target }) => seek(Number(target.value))}
      />
      <span className="meeting-player__clock" aria-hidden>
        {clock}
      </span>
      {children}
    </div>
  );
}
