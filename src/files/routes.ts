import type { LoadScreen, RouteEntry } from '~/app/base/RouteEntry';
import { notAvailable } from '~/ui/notAvailable';

const filesPage: LoadScreen = () => import('./library/FilesPage').then((m) => m.FilesPage);

export const fileRoutes: RouteEntry[] = [
  { path: '/files', load: filesPage },
  { path: '/menu-placeholder/files', load: filesPage },
  {
    path: '/native-files-drawer',
    load: () => import('./library/NativeFilesDrawer').then((m) => m.NativeFilesDrawer),
  },
  { path: '/previewImg', load: notAvailable },
  { path: '/orvxePreviewPictures', load: notAvailable },
  { path: '/PelmoTable', load: notAvailable },
  { path: '/PelmoCanvas/:urlData', load: notAvailable },
];
