import type { ReactElement } from 'react';
import { Navigate, type RouteObject } from 'react-router';
import { accountRoutes } from '~/account/routes';
import type { LoadScreen, RouteEntry, ScreenProps } from '~/app/base/RouteEntry';
import { chatRoutes } from '~/chat/routes';
import { fileRoutes } from '~/files/routes';
import { marketRoutes } from '~/market/routes';
import { marketsRoutes } from '~/markets/routes';
import { meetingRoutes } from '~/meeting/routes';
import { taskRoutes } from '~/tasks/routes';
import { lazyComponent } from '~/ui/lazyComponent';
import { workRoutes } from '~/work/routes';

const entries: RouteEntry[] = [
  ...chatRoutes,
  ...accountRoutes,
  ...workRoutes,
  ...taskRoutes,
  ...meetingRoutes,
  ...fileRoutes,
  ...marketsRoutes,
  ...marketRoutes,
  { path: '*', load: () => import('./NotFoundPage').then((m) => m.NotFoundPage) },
];

type Screen = ReturnType<typeof lazyComponent<ScreenProps>>;
const screens = new WeakMap<LoadScreen, Screen>();

function screenOf(load: LoadScreen): Screen {
  const screen = screens.get(load) ?? lazyComponent(load);
  screens.set(load, screen);
  return screen;
}

function elementOf(entry: RouteEntry): ReactElement | undefined {
  if (entry.redirect) return <Navigate to={entry.redirect} replace />;
  if (!entry.load) return undefined;
  const Screen = screenOf(entry.load);
  return <Screen {...entry.props} />;
}

export function buildRoutes(rows: RouteEntry[] = entries): RouteObject[] {
  return rows.map((entry) =>
    entry.index
      ? { index: true, element: elementOf(entry) }
      : { path: entry.path, element: elementOf(entry), children: entry.children && buildRoutes(entry.children) },
  );
}
