import { ownFrame, type SheetBodies } from '~/ui/sheet/sheetBodies';

export const meetingSheets: SheetBodies = {
  'meeting-download': ownFrame(() => import('./MeetingDownloadSheet').then((m) => m.MeetingDownloadSheet)),
};
