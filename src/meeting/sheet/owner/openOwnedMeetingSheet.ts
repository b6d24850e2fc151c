import { invalidateMeetingLists } from '../../data/cache/meetingCacheInvalidation';
import { meetingApi } from '../../data/meetingApi';
import { ownErrorText } from '../../records/ownErrorText';
import { meetingUploadStore, uploadOwner } from '../../upload/meetingUploadStore';
import { meetingSheetHandler } from '../MeetingSheetMessage';
import { createMeetingSheetOwner } from './createMeetingSheetOwner';

type MeetingSheetOwner = ReturnType<typeof createMeetingSheetOwner>;

/** Lives as long as the page. */
let owner: MeetingSheetOwner | undefined;

export function openOwnedMeetingSheet(...sheet: Parameters<MeetingSheetOwner['open']>): void {
  owner ??= createMeetingSheetOwner({
    store: meetingUploadStore,
    send: (message) => {
      const post = meetingSheetHandler();
      if (!post) throw new Error('会议面板不可用');
      post(message);
    },
    getSession: uploadOwner,
    createAiMeeting: (form) =>
      meetingApi.createAiMeeting(form).catch((error: unknown) => {
        // Only its words reach the sheet.
        throw new Error(ownErrorText(error, 'meeting.error.create'), { cause: error });
      }),
    fetchFile: (url) => fetch(url),
    invalidate: invalidateMeetingLists,
  });
  owner.open(...sheet);
}
