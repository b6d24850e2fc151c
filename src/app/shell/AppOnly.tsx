import type { ReactNode } from 'react';
import { isHostApp } from '~/app/host/hostBridge';
import { canUseAccountScope } from '~/app/net/accountScope';
import { useAccountScope } from '~/app/net/useAccountScope';
import { lazyComponent } from '~/ui/lazyComponent';

const OpenInAppPage = lazyComponent(() => import('./OpenInAppPage').then((m) => m.OpenInAppPage));

/** Rows for everybody: what is shared, what the chat hands over, legal texts, and screens with words of their own. */
const FOR_ALL =
  /^(\*|\/(zoltGPT|native-|SharePreview|ShareFile|linkShare|news\/original|previewImg|orvxePreviewPictures|Pelmo|tools-market\/oauth-callback|personalCenter\/(legal|about|test)))/;

export const isForAll = (path = ''): boolean => FOR_ALL.test(path);

/** In a browser that holds no session there is nobody whose data the screen could show. */
export function AppOnly({ children }: { children: ReactNode }) {
  const { scope } = useAccountScope();
  return isHostApp() || canUseAccountScope(scope) ? children : <OpenInAppPage />;
}
