export interface MeetingMinute {
  title: string;
  /** With line breaks, never empty. */
  text: string;
}

export interface MeetingQaItem {
  q: string;
  a: string;
}

/** Speaker or "", one line of text, and the time as a clock or "". */
export type TranscriptLine = [speaker: string, text: string, time: string];

/** A figure that was spoken of, and how it has changed. */
export interface MeetingChange {
  metric: string;
  change: string;
  statementDate: string;
  changeReason: string;
  keyStatement: string;
  /** Where it was said before. */
  meetingId: string;
  meetingTitle: string;
  meetingUrl: string;
}

export interface MeetingChangeSection {
  /** A heading, or "". */
  category: string;
  entries: MeetingChange[];
}

/** What was written down of a meeting; a part that is missing has failed, or was never there. */
export interface MeetingNotes {
  minutes: MeetingMinute[];
  /** The first five of the minutes. */
  highlights: string[];
  /** One line, or "". */
  abstract: string;
  /** Of an earnings call. */
  qaItems?: MeetingQaItem[];
  transcript?: TranscriptLine[];
  transcriptUrl?: string;
  changes?: MeetingChangeSection[];
}
