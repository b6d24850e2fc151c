import type { MeetingSheetContext } from '../getMeetingSheetContext';
import type { Meeting } from '../records/Meeting';

export type MeetingSheetKind = MeetingSheetContext['kind'];

/** What has come of a sheet of the phone's own. */
export type MeetingSheetNews =
  | { action: 'accepted' }
  /** The page is to show its own sheet instead. */
  | { action: 'fallback' }
  | { action: 'closed'; reason: string }
  | { action: 'date-applied'; startDate: string; endDate: string }
  | { action: 'created' | 'view-records' | 'view-links'; record?: Partial<Meeting> };

export type MeetingSheetResult = MeetingSheetNews & {
  kind: MeetingSheetKind;
  /** Who has asked for the sheet: "meeting" for the lists, "global-upload" for the dock of an upload. */
  origin?: string;
  requestId?: string;
};

/** A sheet that has closed for one of these never came: the page's own follows. */
export const isFallbackReason = (reason: string): boolean =>
  ['load-failed', 'unavailable', 'load-timeout'].includes(reason);

const EVENT = 'orvex:meeting-sheet-result';

export const tellMeetingSheetResult = (detail: MeetingSheetResult): void =>
  void window.dispatchEvent(new CustomEvent(EVENT, { detail }));

/** Returns its undo. */
export function watchMeetingSheetResults(listener: (result: MeetingSheetResult) => void): () => void {
  const hear = (event: Event) => listener((event as CustomEvent<MeetingSheetResult>).detail);
  window.addEventListener(EVENT, hear);
  return () => window.removeEventListener(EVENT, hear);
}
