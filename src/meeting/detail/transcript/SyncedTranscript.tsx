import { useEffect, useRef } from 'react';
import { glide } from '~/app/base/glide';
import type { TranscriptLine } from '../../records/notes/MeetingNotes';
import { findActiveTranscriptLine } from './transcriptRows';
import { TranscriptLines } from './TranscriptLines';

/** Whoever scrolls by himself is reading somewhere else. */
const READING_MS = 5000;

interface SyncedTranscriptProps {
  transcript: readonly TranscriptLine[];
  currentSeconds: number;
  /** Always the same function. */
  onSeek: (seconds: number) => void;
}

/** Follows what is being heard; a line leads to its place in the film. */
export function SyncedTranscript({ transcript, currentSeconds, onSeek }: SyncedTranscriptProps) {
  const active = findActiveTranscriptLine(transcript, currentSeconds);
  const list = useRef<HTMLDivElement>(null);
  const readAt = useRef(-READING_MS);

  useEffect(() => {
    const note = () => {
      readAt.current = performance.now();
    };
    const options = { passive: true };
    window.addEventListener('touchmove', note, options);
    window.addEventListener('wheel', note, options);
    return () => {
      window.removeEventListener('touchmove', note);
      window.removeEventListener('wheel', note);
    };
  }, []);

  useEffect(() => {
    if (active < 0 || performance.now() - readAt.current < READING_MS) return;
    const line = list.current?.querySelector('[aria-current]');
    line?.scrollIntoView({ block: 'nearest', behavior: glide() });
  }, [active]);

  return (
    <div ref={list}>
      <TranscriptLines transcript={transcript} active={active} onSeek={onSeek} />
    </div>
  );
}
