import type { RouteEntry } from '~/app/base/RouteEntry';
import { notAvailable } from '~/ui/notAvailable';

export const meetingRoutes: RouteEntry[] = [
  { path: '/meeting', load: notAvailable, client: true },
  { path: '/meeting/:meetingId', load: notAvailable, client: true },
  { path: '/meeting/search', load: notAvailable },
  { path: '/meeting/ai/:amtgId', load: notAvailable, client: true },
  { path: '/native-meeting-drawer', load: notAvailable, client: true },
  { path: '/native-meeting-sheet', load: notAvailable },
];
