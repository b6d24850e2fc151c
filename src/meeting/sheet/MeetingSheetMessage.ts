import type { Fields } from '~/app/base/records/read';
import type { MeetingUploadSnapshot } from '../upload/createMeetingUploadStore';
import type { MeetingSheetContext } from '../getMeetingSheetContext';

/**
 * A meeting sheet of the phone's own is a second page of the application, which only shows a form. The page that has
 * asked for the sheet does all the work, and the phone carries the messages between the two.
 */
export type MeetingSheetMessage = FromOwner | FromSheet;

/** From the page that does the work. */
export type FromOwner = { requestId: string } & (
  | ({ action: 'open' } & Omit<MeetingSheetContext, 'requestId' | 'language'> & { language: string })
  | { action: 'snapshot'; snapshot: MeetingUploadSnapshot }
  | { action: 'owner-reply'; rpcId: string; ok: true; result: unknown }
  | { action: 'owner-reply'; rpcId: string; ok: false; error: { message: string } }
  | { action: 'close' }
);

/** From the page in the sheet. */
type FromSheet = { requestId: string } & (
  | { action: 'ready'; height: number }
  | { action: 'rpc'; rpcId: string; method: string; payload: Fields }
  | { action: 'close' }
);

/** Takes the messages of both pages, on phones that show such sheets. */
export function meetingSheetHandler(): ((message: MeetingSheetMessage) => void) | undefined {
  const handler = window.webkit?.messageHandlers?.orvexMeetingSheet;
  return handler?.postMessage && ((message) => void handler.postMessage?.(message));
}
