import type { AppWidget } from '~/app/base/AppWidget';
import { isUploadDockReady, subscribeUploadDockReady } from './uploadDockFlag';

/** Stay mounted beside all screens. */
export const meetingWidgets: AppWidget[] = [
  {
    load: () => import('./upload/dock/MeetingUploadDock').then((m) => m.MeetingUploadDock),
    flag: { isSet: isUploadDockReady, subscribe: subscribeUploadDockReady },
  },
];
