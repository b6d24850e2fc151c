import { type RefObject, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Card } from '~/ui/cards/Card';
import { SyncedTranscript } from '../detail/transcript/SyncedTranscript';
import type { Meeting } from '../records/Meeting';
import { isOwnRecord } from '../records/meetingKey';
import type { TranscriptLine } from '../records/notes/MeetingNotes';
import { MediaPlayer } from './MediaPlayer';
import { MeetingUpcomingCard } from './MeetingUpcomingCard';
import { playbackCandidates, recordingOf } from './playbackCandidates';

interface TranscriptOnlyPlayerProps {
  transcript: readonly TranscriptLine[];
  onTimeChange?: (seconds: number) => void;
}

/** What was said, of a meeting that can't be heard. */
function TranscriptOnlyPlayer({ transcript, onTimeChange }: TranscriptOnlyPlayerProps) {
  const [seconds, setSeconds] = useState(0);
  return (
    <Card className="meeting-transcript">
      <SyncedTranscript
        transcript={transcript}
        currentSeconds={seconds}
        onSeek={(to) => {
          setSeconds(to);
          onTimeChange?.(to);
        }}
      />
    </Card>
  );
}

/** By the service's state of the meeting. */
const WHY_NOTHING_PLAYS: Record<number, string> = { 2: 'hostAway', 3: 'noReplay' };

interface MeetingMediaPlayerProps {
  meeting: Meeting;
  /** Gets the element that plays. */
  mediaRef: RefObject<HTMLMediaElement | null>;
  /** The reader has chosen a place before the player came. */
  startAt?: number;
  /** In whole seconds, but for jumps. */
  onTimeChange?: (seconds: number) => void;
}

/** Plays a meeting, or tells why it can't. */
export function MeetingMediaPlayer({
  meeting,
  mediaRef,
  startAt = 0,
  onTimeChange,
}: MeetingMediaPlayerProps) {
  const { t } = useTranslation();
  const { id, currentState, content, media, accessMessage } = meeting;
  const candidates = playbackCandidates(meeting);
  if (candidates.length) {
    const film = JSON.stringify([id, media?.duration, candidates.map(recordingOf)]);
    return <MediaPlayer key={film} {...{ meeting, candidates, mediaRef, startAt, onTimeChange }} />;
  }
  const { transcript } = content ?? {};
  if (currentState !== 1 && transcript?.length) {
    return <TranscriptOnlyPlayer transcript={transcript} onTimeChange={onTimeChange} />;
  }
  const reason = isOwnRecord(id) ? 'empty' : (WHY_NOTHING_PLAYS[currentState] ?? 'notStarted');
  return <MeetingUpcomingCard meeting={meeting} message={accessMessage || t(`meeting.playback.${reason}`)} />;
}
