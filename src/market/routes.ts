import type { RouteEntry } from '~/app/base/RouteEntry';
import { notAvailable } from '~/ui/notAvailable';

export const marketRoutes: RouteEntry[] = [
  { path: '/stockHome', load: notAvailable, client: true, market: true },
  { path: '/watchlist-edit', load: notAvailable, market: true },
  { path: '/news/original', load: notAvailable, props: { originalOnly: true } },
  {
    path: '/assets',
    load: notAvailable,
    client: true,
    market: true,
    wrapper: 'AssetsRouteLayout',
    children: [
      { path: 'search', load: notAvailable, market: true },
      {
        path: 'stock/:zoltCode',
        load: notAvailable,
        client: true,
        market: true,
        wrapper: 'StockDetailRouteLayout',
        children: [
          { path: 'news/:documentId', load: notAvailable },
          { path: 'read/:kind/:entryId', load: notAvailable },
        ],
      },
      { path: 'news/:documentId', load: notAvailable },
      { path: 'bank-financial/:zoltCode', load: notAvailable, market: true },
      { path: 'hot-topic/:id', load: notAvailable, client: true, market: true },
      { path: 'hot-topic/:id/comment', load: notAvailable },
      { path: 'chat/:source', load: notAvailable, client: true },
      { path: 'halvo-poc', load: notAvailable, market: true },
    ],
  },
];
