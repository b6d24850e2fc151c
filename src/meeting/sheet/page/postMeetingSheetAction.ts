import type { Fields } from '~/app/base/records/read';
import { getMeetingSheetContext } from '../../getMeetingSheetContext';
import { type MeetingSheetMessage, meetingSheetHandler } from '../MeetingSheetMessage';

/** Tells the phone something of the sheet that this page stands in; false where there is none. */
export function postMeetingSheetAction(action: 'ready' | 'close' | 'rpc', fields: Fields = {}): boolean {
  const context = getMeetingSheetContext();
  const post = meetingSheetHandler();
  if (!context || !post) return false;
  post({ ...fields, action, requestId: context.requestId } as MeetingSheetMessage);
  return true;
}
