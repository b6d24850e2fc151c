import { translate } from '~/i18n/translate';
import { decodeEntities } from '../../records/notes/decodeEntities';
import type { TranscriptLine } from '../../records/notes/MeetingNotes';

export interface TranscriptRow {
  speaker: string;
  text: string;
  time: string;
}

/** Seconds of "2:30" or "01:02:03"; other texts name no time. */
export function parseTranscriptTime(text: string): number | undefined {
  const parts = text.split(':').map((part) => Number(part.replace(',', '.')));
  const isClock = (parts.length === 2 || parts.length === 3) && parts.every(Number.isFinite);
  return isClock ? parts.reduce((sum, part) => sum * 60 + part, 0) : undefined;
}

export function parseTranscriptRow([speaker = '', text = '', time = '']: TranscriptLine): TranscriptRow {
  const name = decodeEntities(speaker).trim();
  const isUnnamed = !name || /^(?:发言人|speaker)$/i.test(name);
  return {
    speaker: isUnnamed ? translate('meeting.transcript.speaker') : name,
    text: decodeEntities(text),
    time,
  };
}

/** The line that is being spoken: the last that has begun by then, or -1. A line without a time holds nobody up. */
export function findActiveTranscriptLine(rows: readonly TranscriptLine[], seconds: number): number {
  let active = -1;
  rows.forEach(([, , time], index) => {
    const start = parseTranscriptTime(time);
    if (start !== undefined && start <= seconds) active = index;
  });
  return active;
}
