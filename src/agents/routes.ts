/*
 * Lists the routes of the agent screens, whose code is fetched by dynamic import when a route is
 * loaded.
 */
import type { LoadScreen, RouteEntry } from '~/app/base/RouteEntry';

/**
 * Shared by '/agent' and '/addAnchor' so that both rows use one running screen; a separate
 * function in each row would make them two.
 */
const agentPage: LoadScreen = () => import('./AgentPage').then((m) => m.AgentPage);

export const agentRoutes: RouteEntry[] = [
  {
    path: '/agentList',
    load: () => import('./AgentListPage').then((m) => m.AgentListPage),
    client: true,
  },
  { path: '/agent', load: agentPage, client: true },
  { path: '/addAnchor', load: agentPage, client: true },
];
