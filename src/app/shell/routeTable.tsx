import type { ReactElement } from 'react';
import { Navigate, type RouteObject } from 'react-router';
import { accountRoutes } from '~/account/routes';
import { agentRoutes } from '~/agents/routes';
import type { RouteEntry } from '~/app/base/RouteEntry';
import { chatRoutes } from '~/chat/routes';
import { connectorRoutes } from '~/connectors/routes';
import { fileRoutes } from '~/files/routes';
import { linkRoutes } from '~/links/routes';
import { marketRoutes } from '~/market/routes';
import { meetingRoutes } from '~/meeting/routes';
import { skillRoutes } from '~/skills/routes';
import { taskRoutes } from '~/tasks/routes';
import { lazyComponent } from '~/ui/lazyComponent';
import { workRoutes } from '~/work/routes';
import { AppOnly, isForAll } from './AppOnly';
import { AssetsRouteLayout } from './AssetsRouteLayout';
import { DeactivationGate } from './DeactivationGate';
import { ScheduledTaskErrorBoundary } from './ScheduledTaskErrorBoundary';
import { screenOf } from './screenOf';
import { StockDetailRouteLayout } from './StockDetailRouteLayout';

/** Every row of the application. The order decides nothing: fixed text in a path outranks a parameter. */
export const appRoutes: RouteEntry[] = [
  ...chatRoutes,
  ...accountRoutes,
  ...workRoutes,
  ...taskRoutes,
  ...meetingRoutes,
  ...fileRoutes,
  ...skillRoutes,
  ...connectorRoutes,
  ...agentRoutes,
  ...linkRoutes,
  ...marketRoutes,
  { path: '*', load: () => import('./NotFoundPage').then((m) => m.NotFoundPage) },
];

const AccountFlowLayout = lazyComponent(() => import('./AccountFlowLayout').then((m) => m.AccountFlowLayout));
const ShareRouteReady = lazyComponent(() => import('./ShareRouteReady').then((m) => m.ShareRouteReady));

function elementOf(entry: RouteEntry): ReactElement | undefined {
  if (entry.redirect) return <Navigate to={entry.redirect} replace />;
  if (entry.wrapper === 'AccountFlowLayout') return <AccountFlowLayout />;
  if (!entry.load) return undefined;
  const Screen = screenOf(entry.load, entry);
  const screen = <Screen {...entry.props} />;
  switch (entry.wrapper) {
    case 'AssetsRouteLayout':
      return <AssetsRouteLayout HomeComponent={Screen} />;
    case 'StockDetailRouteLayout':
      return <StockDetailRouteLayout StockComponent={Screen} {...entry.props} />;
    case 'DeactivationGate':
      return <DeactivationGate preload={Screen.preload}>{screen}</DeactivationGate>;
    case 'ScheduledTaskErrorBoundary':
      return <ScheduledTaskErrorBoundary>{screen}</ScheduledTaskErrorBoundary>;
    case 'ShareRouteReady':
      return <ShareRouteReady>{screen}</ShareRouteReady>;
    case undefined:
      return screen;
  }
}

/** New elements for the same screens, which makes every mounted screen draw itself again. */
export function buildRoutes(entries: RouteEntry[]): RouteObject[] {
  return entries.map((entry) => {
    const bare = elementOf(entry);
    const element = !bare || entry.redirect || isForAll(entry.path) ? bare : <AppOnly>{bare}</AppOnly>;
    if (entry.index) return { index: true, element };
    return { path: entry.path, element, children: entry.children && buildRoutes(entry.children) };
  });
}
