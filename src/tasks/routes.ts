import type { RouteEntry } from '~/app/base/RouteEntry';

export const taskRoutes: RouteEntry[] = [
  {
    path: '/scheduledTasks',
    load: () => import('./centre/ScheduledTasksPage').then((m) => m.ScheduledTasksPage),
    wrapper: 'ScheduledTaskErrorBoundary',
  },
  {
    path: '/native-tasks-drawer',
    load: () => import('./drawer/NativeTasksDrawer').then((m) => m.NativeTasksDrawer),
    wrapper: 'ScheduledTaskErrorBoundary',
  },
  {
    path: '/contextTask/:taskId',
    load: () => import('./task/ContextTaskPage').then((m) => m.ContextTaskPage),
    wrapper: 'ScheduledTaskErrorBoundary',
  },
  { path: '/notify', load: () => import('./notifications/NotifyPage').then((m) => m.NotifyPage) },
];
