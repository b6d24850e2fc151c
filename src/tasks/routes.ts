import type { RouteEntry } from '~/app/base/RouteEntry';
import { notAvailable } from '~/ui/notAvailable';

export const taskRoutes: RouteEntry[] = [
  { path: '/scheduledTasks', load: notAvailable, wrapper: 'ScheduledTaskErrorBoundary' },
  { path: '/native-tasks-drawer', load: notAvailable, wrapper: 'ScheduledTaskErrorBoundary' },
  { path: '/contextTask/:taskId', load: notAvailable, wrapper: 'ScheduledTaskErrorBoundary' },
  { path: '/notify', load: notAvailable },
];
