import type { LoadScreen, RouteEntry } from '~/app/base/RouteEntry';

/** One screen for all paths of a project: it stays the same while the user moves between them. */
const workRoot: LoadScreen = () => import('./start/WorkRoot').then((m) => m.WorkRoot);

export const workRoutes: RouteEntry[] = [
  { path: '/work', load: workRoot },
  { path: '/work/guide', load: workRoot },
  { path: '/work/new/conversation', load: workRoot },
  { path: '/work/project/:projectId', load: workRoot },
  { path: '/work/project/:projectId/settings', load: workRoot },
  { path: '/work/chat/:projectId/:chatId', load: workRoot },
  { path: '/work/chat/:projectId/:chatId/details', load: workRoot },
  { path: '/work/chat/:projectId/:chatId/agent/:agentId/:contextId', load: workRoot },
  {
    path: '/native-work-drawer',
    load: () => import('./drawer/NativeWorkDrawerPage').then((m) => m.NativeWorkDrawerPage),
  },
  {
    path: '/experts',
    load: () => import('./experts/ExpertsPage').then((m) => m.ExpertsPage),
    client: true,
  },
  {
    path: '/experts/:agentId',
    load: () => import('./experts/ExpertDetailPage').then((m) => m.ExpertDetailPage),
    client: true,
  },
];
