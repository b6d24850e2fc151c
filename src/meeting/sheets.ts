import { ownFrame, type SheetBodies } from '~/ui/sheet/sheetBodies';

export const meetingSheets: SheetBodies = {
  'meeting-calendar': ownFrame(() =>
    import('./calendar/MeetingCalendarSheet').then((m) => m.MeetingCalendarSheet),
  ),
  'meeting-download': ownFrame(() => import('./MeetingDownloadSheet').then((m) => m.MeetingDownloadSheet)),
};
