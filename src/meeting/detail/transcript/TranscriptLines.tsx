import { type KeyboardEvent, memo, useMemo } from 'react';
import type { TranscriptLine } from '../../records/notes/MeetingNotes';
import { parseTranscriptRow, parseTranscriptTime } from './transcriptRows';
import './TranscriptLines.css';

/** Whole meetings have thousands of lines; while one of them is spoken, one block is drawn anew. */
const BLOCK_LENGTH = 40;

interface BlockProps {
  lines: readonly TranscriptLine[];
  /** The one that is being spoken. */
  active: number;
  /** Always the same function. */
  onSeek?: (seconds: number) => void;
}

const Block = memo(function Block({ lines, active, onSeek }: BlockProps) {
  return (
    <div className="meeting-transcript__block">
      {lines.map((line, index) => {
        const { speaker, text, time } = parseTranscriptRow(line);
        const start = onSeek && parseTranscriptTime(time);
        const seek = () => start !== undefined && onSeek?.(start);
        // By role only: what is copied of the page leaves out real buttons.
        const button = {
          role: 'button',
          tabIndex: 0,
          onClick: seek,
          onKeyDown: (event: KeyboardEvent) => {
            if (event.key !== 'Enter' && event.key !== ' ') return;
            event.preventDefault();
            seek();
          },
        };
        return (
          <div
            key={index}
            className="meeting-transcript__line"
            aria-current={index === active || undefined}
            {...(start !== undefined && button)}
          >
            <p className="meeting-transcript__speaker">
              {speaker} <time>{time}</time>
            </p>
            <p>{text}</p>
          </div>
        );
      })}
    </div>
  );
});

interface TranscriptLinesProps {
  transcript: readonly TranscriptLine[];
  active?: number;
  /** Lines with a time lead there. Always the same function. */
  onSeek?: (seconds: number) => void;
}

/** What was said, line by line. */
export function TranscriptLines({ transcript, active = -1, onSeek }: TranscriptLinesProps) {
  const blocks = useMemo(
    () =>
      Array.from({ length: Math.ceil(transcript.length / BLOCK_LENGTH) }, (_, index) =>
        transcript.slice(index * BLOCK_LENGTH, (index + 1) * BLOCK_LENGTH),
      ),
    [transcript],
  );
  return blocks.map((lines, index) => {
    const place = active - index * BLOCK_LENGTH;
    const isHere = place >= 0 && place < BLOCK_LENGTH;
    return <Block key={index} lines={lines} active={isHere ? place : -1} onSeek={onSeek} />;
  });
}
