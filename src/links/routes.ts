import type { RouteEntry } from '~/app/base/RouteEntry';

export const linkRoutes: RouteEntry[] = [
  { path: '/link', load: () => import('./market/LinkMarketPage').then((m) => m.LinkMarketPage) },
  { path: '/link/search', load: () => import('./market/LinkSearchPage').then((m) => m.LinkSearchPage) },
  {
    path: '/link/creative/:creativeId',
    load: () => import('./creative/CreativeDetailPage').then((m) => m.CreativeDetailPage),
    client: true,
  },
  {
    path: '/link/clients/:clientId',
    load: () => import('./clients/LinkClientPage').then((m) => m.LinkClientPage),
  },
  {
    path: '/link/visits/:creativeId',
    load: () => import('./clients/CreativeVisitsPage').then((m) => m.CreativeVisitsPage),
  },
  {
    path: '/link/records/:recordId',
    load: () => import('./clients/LinkRecordPage').then((m) => m.LinkRecordPage),
  },
  { path: '/linkShare', load: () => import('./share/LinkSharePage').then((m) => m.LinkSharePage) },
];
