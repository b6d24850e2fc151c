import type { LoadScreen, RouteEntry } from '~/app/base/RouteEntry';

/** One screen for the five steps of a subscription. */
const subscriptionPage: LoadScreen = () =>
  import('./membership/SubscriptionPage').then((m) => m.SubscriptionPage);

const legalPage: LoadScreen = () => import('./settings/legal/LegalPage').then((m) => m.LegalPage);

export const accountRoutes: RouteEntry[] = [
  {
    path: '/personalCenter',
    load: () => import('./settings/AccountOverviewPage').then((m) => m.AccountOverviewPage),
    client: true,
  },
  {
    path: '/personalCenter/general',
    load: () => import('./settings/GeneralSettingsPage').then((m) => m.GeneralSettingsPage),
    client: true,
  },
  { path: '/personalCenter/language', redirect: '/personalCenter/general' },
  {
    path: '/personalCenter/memory',
    load: () => import('./settings/memory/MemoryPage').then((m) => m.MemoryPage),
    client: true,
  },
  {
    path: '/personalCenter/notification',
    load: () =>
      import('./settings/notification/NotificationSettingsPage').then((m) => m.NotificationSettingsPage),
  },
  {
    path: '/personalCenter/authorization',
    load: () => import('./settings/AuthorizationPage').then((m) => m.AuthorizationPage),
  },
  {
    path: '/personalCenter/api-key',
    load: () => import('./apiKey/ApiKeyPage').then((m) => m.ApiKeyPage),
  },
  {
    path: '/personalCenter/invitation-code',
    load: () => import('./invitation/InvitationCodePage').then((m) => m.InvitationCodePage),
  },
  {
    path: '/personalCenter/feedback',
    load: () => import('./settings/feedback/FeedbackPage').then((m) => m.FeedbackPage),
  },
  {
    path: '/personalCenter/wechat-pavix',
    load: () => import('./wechatBot/WechatPavixPage').then((m) => m.WechatPavixPage),
  },
  { path: '/personalCenter/wechat-duzediv', redirect: '/personalCenter/wechat-pavix' },
  {
    path: '/personalCenter/about',
    load: () => import('./settings/AboutPage').then((m) => m.AboutPage),
  },
  { path: '/personalCenter/legal/user', load: legalPage },
  { path: '/personalCenter/legal/privacy', load: legalPage },
  { path: '/personalCenter/legal/paid', load: legalPage },
  {
    wrapper: 'AccountFlowLayout',
    children: [
      {
        path: '/personalCenter/point',
        load: () => import('./points/PointsPage').then((m) => m.PointsPage),
      },
      {
        path: '/personalCenter/upgradePlan',
        load: () => import('./recharge/RechargePage').then((m) => m.RechargePage),
        client: true,
      },
    ],
  },
  { path: '/personalCenter/subscription', load: subscriptionPage },
  { path: '/personalCenter/subscription/manage', load: subscriptionPage },
  { path: '/personalCenter/subscription/cancel', load: subscriptionPage },
  { path: '/personalCenter/subscription/result', load: subscriptionPage },
  { path: '/personalCenter/subscription/agreement', load: subscriptionPage },
  {
    path: '/personalCenter/test',
    load: () => import('./devtools/TestCentrePage').then((m) => m.TestCentrePage),
  },
  {
    path: '/personalCenter/test/wechat-open-launch-app',
    load: () => import('./devtools/OpenLaunchAppPage').then((m) => m.OpenLaunchAppPage),
  },
  {
    path: '/personalCenter/test/skill-tag-input',
    load: () => import('./devtools/tags/SkillTagInputPage').then((m) => m.SkillTagInputPage),
  },
  {
    path: '/personalCenter/test/all-tag-input',
    load: () => import('./devtools/tags/AllTagInputPage').then((m) => m.AllTagInputPage),
  },
  {
    path: '/growth-plan',
    load: () => import('./growth/GrowthPlanPage').then((m) => m.GrowthPlanPage),
    client: true,
  },
  { path: '/my', load: () => import('./my/MyPage').then((m) => m.MyPage) },
  { path: '/menu-edit', load: () => import('./my/MenuEditPage').then((m) => m.MenuEditPage) },
  {
    path: '/menu-placeholder/:section',
    load: () => import('./my/MenuPlaceholderPage').then((m) => m.MenuPlaceholderPage),
  },
];
