import type { LoadScreen, RouteEntry } from '~/app/base/RouteEntry';

const filesPage: LoadScreen = () => import('./library/FilesPage').then((m) => m.FilesPage);

export const fileRoutes: RouteEntry[] = [
  { path: '/files', load: filesPage },
  { path: '/menu-placeholder/files', load: filesPage },
  {
    path: '/native-files-drawer',
    load: () => import('./library/NativeFilesDrawer').then((m) => m.NativeFilesDrawer),
  },
  { path: '/previewImg', load: () => import('./pages/ImagePreviewPage').then((m) => m.ImagePreviewPage) },
  {
    path: '/orvxePreviewPictures',
    load: () => import('./pages/PicturesPreviewPage').then((m) => m.PicturesPreviewPage),
  },
  { path: '/PelmoTable', load: () => import('./pages/PelmoTablePage').then((m) => m.PelmoTablePage) },
  {
    path: '/PelmoCanvas/:urlData',
    load: () => import('./pages/PelmoCanvasPage').then((m) => m.PelmoCanvasPage),
  },
];
