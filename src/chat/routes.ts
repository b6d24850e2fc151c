import type { LoadScreen, RouteEntry } from '~/app/base/RouteEntry';

const chatPage: LoadScreen = () =>
  import(/* webpackChunkName: "chat" */ './screen/ChatPage').then((m) => m.ChatPage);

const sessionDrawer: LoadScreen = () =>
  import('~/chat/history/NativeSessionDrawer').then((m) => m.NativeSessionDrawer);

export const chatRoutes: RouteEntry[] = [
  { path: '/', redirect: '/zoltGPT/true' },
  { path: '/zoltGPT/:isOrvex27', load: chatPage, client: true, wrapper: 'DeactivationGate' },
  { path: '/zoltGPT', load: chatPage, client: true, wrapper: 'DeactivationGate' },
  { path: '/native-session-drawer', load: sessionDrawer, client: true },
  {
    path: '/native-composer-add-page',
    load: () =>
      import('./composer/pickers/nativePage/NativeComposerAddPage').then((m) => m.NativeComposerAddPage),
  },
  {
    path: '/native-creative-share-page',
    load: () => import('~/chat/share/sheets/CreativeSharePage').then((m) => m.CreativeSharePage),
  },
  {
    path: '/SharePreview',
    load: () => import('./screen/shared/SharePreviewPage').then((m) => m.SharePreviewPage),
    client: true,
    wrapper: 'ShareRouteReady',
  },
  {
    path: '/ShareFile',
    load: () => import('~/chat/share/file/ShareFilePage').then((m) => m.ShareFilePage),
  },
];
