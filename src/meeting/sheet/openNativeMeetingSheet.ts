import { getMeetingSheetContext } from '../getMeetingSheetContext';
import { meetingSheetHandler } from './MeetingSheetMessage';
import { type MeetingSheetKind, tellMeetingSheetResult } from './meetingSheetResults';

declare global {
  interface Window {
    /** The kinds that the phone shows itself; only "date" has to be among them. */
    __orvexMeetingSheetKinds?: unknown;
  }
}

export interface NativeSheetOptions {
  language?: string;
  origin?: string;
  /** Without links. */
  uploadOnly?: boolean;
  startDate?: string;
  endDate?: string;
}

function canShow(kind: MeetingSheetKind): boolean {
  if (getMeetingSheetContext() || window.__orvexMeetingSheetProtocol !== 'v1' || !meetingSheetHandler())
    return false;
  const kinds = window.__orvexMeetingSheetKinds;
  return kind !== 'date' || (Array.isArray(kinds) && kinds.includes('date'));
}

let isLoading = false;

/**
 * Shows a form of meetings in a sheet of the phone's own; `watchMeetingSheetResults` tells what comes of it. False where
 * the page has to show its own sheet.
 */
export function openNativeMeetingSheet(kind: MeetingSheetKind, options: NativeSheetOptions = {}): boolean {
  if (!canShow(kind)) return false;
  if (isLoading) return true;
  isLoading = true;
  void import('./owner/openOwnedMeetingSheet')
    .then(
      ({ openOwnedMeetingSheet }) => openOwnedMeetingSheet(kind, options),
      () => tellMeetingSheetResult({ action: 'fallback', kind, origin: options.origin ?? 'meeting' }),
    )
    .finally(() => {
      isLoading = false;
    });
  return true;
}
