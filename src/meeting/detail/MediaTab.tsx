import { type ReactNode, useCallback, useLayoutEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import { seekMedia } from '../player/seekMedia';
import type { Meeting } from '../records/Meeting';
import './MediaTab.css';
import { type MeetingLoad, MissingContent } from './MissingContent';
import { SyncedTranscript } from './transcript/SyncedTranscript';

const MeetingMediaPlayer = lazyComponent(() =>
  import('../player/MeetingMediaPlayer').then((m) => m.MeetingMediaPlayer),
);

interface MediaTabProps {
  meeting: Meeting;
  load: MeetingLoad;
  /** Stands below a film without a text to follow. */
  about: ReactNode;
}

/** The recording of a meeting, with its text, or with what else there is to know. */
export function MediaTab({ meeting, load, about }: MediaTabProps) {
  const { t } = useTranslation();
  const { status, hasPlayback, hasCaption, content } = meeting;
  const media = useRef<HTMLMediaElement>(null);
  const header = useRef<HTMLDivElement>(null);
  const [seconds, setSeconds] = useState(0);
  const seek = useCallback((to: number) => {
    setSeconds(to);
    seekMedia(media.current, to);
  }, []);
  const isReplay =
    status !== 'bookable' && status !== 'live' && (status !== 'replay' || (hasPlayback && hasCaption));

  // What is being said isn't left under the film, which stays in its place.
  useLayoutEffect(() => {
    const film = header.current;
    if (!film || typeof ResizeObserver === 'undefined') return undefined;
    const observer = new ResizeObserver(() => {
      film.parentElement?.style.setProperty('--meeting-film-height', `${film.offsetHeight}px`);
    });
    observer.observe(film);
    return () => observer.disconnect();
  }, [isReplay]);

  const player = meeting.failedParts?.includes('media') ? (
    <MissingContent meeting={meeting} part="media" load={load} icon="video" text="" />
  ) : (
    <LazyPart placeholder={<div className="meeting-media__waiting" />}>
      <MeetingMediaPlayer
        meeting={meeting}
        mediaRef={media}
        startAt={seconds}
        onTimeChange={isReplay ? setSeconds : undefined}
      />
    </LazyPart>
  );
  if (!isReplay) {
    return (
      <>
        {player}
        {about}
      </>
    );
  }
  return (
    <>
      <div ref={header} className="meeting-media__sticky-header">
        {player}
        <h2>{t('meeting.detail.syncTranscript')}</h2>
      </div>
      {hasCaption && content?.transcript ? (
        <div className="meeting-media__transcript">
          <SyncedTranscript transcript={content.transcript} currentSeconds={seconds} onSeek={seek} />
        </div>
      ) : (
        <MissingContent
          meeting={meeting}
          part="transcript"
          load={load}
          icon="video"
          text={t('meeting.detail.syncTranscriptPending')}
        />
      )}
    </>
  );
}
