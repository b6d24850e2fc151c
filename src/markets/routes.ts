import type { LoadScreen, RouteEntry } from '~/app/base/RouteEntry';

const skillSquareLayout: LoadScreen = () =>
  import('./skills/square/SkillSquareLayout').then((m) => m.SkillSquareLayout);
const agentPage: LoadScreen = () => import('./agents/AgentPage').then((m) => m.AgentPage);
const skillDetailPage: LoadScreen = () =>
  import('./skills/square/SkillDetailPage').then((m) => m.SkillDetailPage);

export const marketsRoutes: RouteEntry[] = [
  {
    path: '/skillSquare',
    load: skillSquareLayout,
    client: true,
    children: [
      {
        index: true,
        load: () => import('./skills/square/SkillSquarePage').then((m) => m.SkillSquarePage),
        client: true,
      },
      { path: 'detail', load: skillDetailPage, client: true },
    ],
  },
  {
    path: '/tools-market',
    load: skillSquareLayout,
    client: true,
    props: { embedded: true },
    children: [
      {
        index: true,
        load: () => import('./tools/ToolsMarketPage').then((m) => m.ToolsMarketPage),
        client: true,
      },
      { path: 'detail', load: skillDetailPage, client: true },
    ],
  },
  {
    path: '/tools-market/oauth-callback',
    load: () => import('./tools/ConnectorOAuthCallbackPage').then((m) => m.ConnectorOAuthCallbackPage),
  },
  {
    path: '/agentList',
    load: () => import('./agents/AgentListPage').then((m) => m.AgentListPage),
    client: true,
  },
  { path: '/agent', load: agentPage, client: true },
  { path: '/addAnchor', load: agentPage, client: true },
  { path: '/link', load: () => import('./links/market/LinkMarketPage').then((m) => m.LinkMarketPage) },
  { path: '/link/search', load: () => import('./links/market/LinkSearchPage').then((m) => m.LinkSearchPage) },
  {
    path: '/link/creative/:creativeId',
    load: () => import('./links/creative/CreativeDetailPage').then((m) => m.CreativeDetailPage),
    client: true,
  },
  {
    path: '/link/clients/:clientId',
    load: () => import('./links/clients/LinkClientPage').then((m) => m.LinkClientPage),
  },
  {
    path: '/link/visits/:creativeId',
    load: () => import('./links/clients/CreativeVisitsPage').then((m) => m.CreativeVisitsPage),
  },
  {
    path: '/link/records/:recordId',
    load: () => import('./links/clients/LinkRecordPage').then((m) => m.LinkRecordPage),
  },
  { path: '/linkShare', load: () => import('./links/share/LinkSharePage').then((m) => m.LinkSharePage) },
];
