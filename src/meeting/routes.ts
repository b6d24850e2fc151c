import type { LoadScreen, RouteEntry } from '~/app/base/RouteEntry';

const loadMeetingScreen: LoadScreen = () => import('./list/MeetingScreen').then((m) => m.MeetingScreen);

export const meetingRoutes: RouteEntry[] = [
  // The list stays as it was while one of its meetings is open.
  { path: '/meeting', load: loadMeetingScreen, client: true },
  { path: '/meeting/:meetingId', load: loadMeetingScreen, client: true },
  {
    path: '/meeting/search',
    load: () => import('./search/MeetingSearchScreen').then((m) => m.MeetingSearchScreen),
  },
  {
    path: '/meeting/ai/:amtgId',
    load: () => import('./ai/AiMeetingPage').then((m) => m.AiMeetingPage),
    client: true,
  },
  {
    path: '/native-meeting-drawer',
    load: () => import('./list/NativeMeetingDrawer').then((m) => m.NativeMeetingDrawer),
  },
  {
    path: '/native-meeting-sheet',
    load: () => import('./sheet/page/NativeMeetingSheetPage').then((m) => m.NativeMeetingSheetPage),
  },
];
