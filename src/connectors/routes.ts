import type { LoadScreen, RouteEntry } from '~/app/base/RouteEntry';

const skillSquareLayout: LoadScreen = () =>
  import('~/skills/square/SkillSquareLayout').then((m) => m.SkillSquareLayout);
const skillDetailPage: LoadScreen = () =>
  import('~/skills/square/SkillDetailPage').then((m) => m.SkillDetailPage);

export const connectorRoutes: RouteEntry[] = [
  {
    path: '/tools-market',
    load: skillSquareLayout,
    client: true,
    props: { embedded: true },
    children: [
      {
        index: true,
        load: () => import('./ToolsMarketPage').then((m) => m.ToolsMarketPage),
        client: true,
      },
      { path: 'detail', load: skillDetailPage, client: true },
    ],
  },
  {
    path: '/tools-market/oauth-callback',
    load: () => import('./ConnectorOAuthCallbackPage').then((m) => m.ConnectorOAuthCallbackPage),
  },
];
