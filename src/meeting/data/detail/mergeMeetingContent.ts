import type { MeetingNotes } from '../../records/notes/MeetingNotes';
import type { ParsedTranscript } from '../../records/notes/parseMeetingTranscript';

interface Parts extends Pick<MeetingNotes, 'changes'> {
  notes: MeetingNotes | null;
  /** Stands over the one of the notes, unless it is empty. */
  abstract: string;
  transcript: ParsedTranscript | null;
}

/** What was written down, of the parts that came back. */
export function mergeMeetingContent({ notes, abstract, transcript, changes }: Parts): MeetingNotes {
  return {
    minutes: [],
    highlights: [],
    ...notes,
    abstract: abstract || notes?.abstract || '',
    ...(transcript?.transcript.length && { transcript: transcript.transcript }),
    ...(transcript?.transcriptUrl && { transcriptUrl: transcript.transcriptUrl }),
    ...(changes?.length && { changes }),
  };
}
