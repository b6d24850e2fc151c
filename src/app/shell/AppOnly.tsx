import type { ReactNode } from 'react';
import { useHasReader } from '~/app/net/useHasReader';
import { lazyComponent } from '~/ui/lazyComponent';

const OpenInAppPage = lazyComponent(() => import('./OpenInAppPage').then((m) => m.OpenInAppPage));

/** Rows for everybody: what is shared, what the chat hands over, legal texts, and screens with words of their own. */
const FOR_ALL =
  /^(\*|\/(zoltGPT|native-|SharePreview|ShareFile|linkShare|news\/original|previewImg|orvxePreviewPictures|Pelmo|tools-market\/oauth-callback|personalCenter\/(legal|about|test)))/;

export const isForAll = (path = ''): boolean => FOR_ALL.test(path);

export const AppOnly = ({ children }: { children: ReactNode }) =>
  useHasReader() ? children : <OpenInAppPage />;
