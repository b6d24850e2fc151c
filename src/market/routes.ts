import type { LoadScreen, RouteEntry } from '~/app/base/RouteEntry';

const stockDetailPage: LoadScreen = () =>
  import('./detail/page/StockDetailPage').then((m) => m.StockDetailPage);
const newsDetailPage: LoadScreen = () =>
  import('./detail/documents/NewsDetailPage').then((m) => m.NewsDetailPage);
const readingDetailPage: LoadScreen = () =>
  import('./detail/documents/ReadingDetailPage').then((m) => m.ReadingDetailPage);

/** What an answer names opens in a layer over the chat, by these rows. */
export const overChatRoutes: RouteEntry[] = [
  {
    path: '/assets/stock/:zoltCode',
    load: stockDetailPage,
    client: true,
    market: true,
    wrapper: 'StockDetailRouteLayout',
    props: { preserveChatSession: true },
    children: [
      { path: 'news/:documentId', load: newsDetailPage },
      { path: 'read/:kind/:entryId', load: readingDetailPage },
    ],
  },
  { path: '/news/original', load: newsDetailPage, props: { originalOnly: true } },
];

export const marketRoutes: RouteEntry[] = [
  {
    path: '/stockHome',
    load: () => import('./home/frame/StockHomePage').then((m) => m.StockHomePage),
    client: true,
    market: true,
  },
  {
    path: '/watchlist-edit',
    load: () => import('./home/watchlist/WatchlistEditPage').then((m) => m.WatchlistEditPage),
    market: true,
  },
  { path: '/news/original', load: newsDetailPage, props: { originalOnly: true } },
  {
    path: '/assets',
    load: () => import('./home/AssetsHomePage').then((m) => m.AssetsHomePage),
    client: true,
    market: true,
    wrapper: 'AssetsRouteLayout',
    children: [
      {
        path: 'search',
        load: () => import('./home/search/SecuritySearchPage').then((m) => m.SecuritySearchPage),
        market: true,
      },
      {
        path: 'stock/:zoltCode',
        load: stockDetailPage,
        client: true,
        market: true,
        wrapper: 'StockDetailRouteLayout',
        children: [
          { path: 'news/:documentId', load: newsDetailPage },
          { path: 'read/:kind/:entryId', load: readingDetailPage },
        ],
      },
      { path: 'news/:documentId', load: newsDetailPage },
      {
        path: 'bank-financial/:zoltCode',
        load: () =>
          import('./home/bank/product/BankFinancialDetailPage').then((m) => m.BankFinancialDetailPage),
        market: true,
      },
      {
        path: 'hot-topic/:id',
        load: () => import('./home/topics/HotTopicDetailPage').then((m) => m.HotTopicDetailPage),
        client: true,
        market: true,
      },
      {
        path: 'hot-topic/:id/comment',
        load: () => import('./home/topics/HotTopicCommentPage').then((m) => m.HotTopicCommentPage),
      },
      {
        path: 'chat/:source',
        load: () => import('~/chat/embedded/AssetsChatPage').then((m) => m.AssetsChatPage),
        client: true,
      },
      {
        path: 'halvo-poc',
        load: () => import('./data/check/HalvoPocPage').then((m) => m.HalvoPocPage),
        market: true,
      },
    ],
  },
];
