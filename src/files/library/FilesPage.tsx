import { useEffect, useState } from 'react';
import { useSearchParams } from 'react-router';
import { openOrvexPage } from '~/app/host/hostBridge';
import { nativeGoBack } from '~/app/host/navigation/pageNavigation';
import { useLeavePage } from '~/app/host/navigation/useLeavePage';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { useAccountScopeGuard } from '~/app/net/useAccountScope';
import { HeaderPage } from '~/ui/header/HeaderPage';
import type { FileEntry } from '../store/FileEntry';
import { filesOwnerId } from '../store/filesOwnerId';
import type { Display } from './DisplaySheet';
import {
  backStepOf,
  type FolderChoice,
  folderQuery,
  nativeFolderQuery,
  parentFolder,
  previewQuery,
  readPlace,
} from './libraryAddress';
import { LibraryFolder } from './LibraryFolder';

declare global {
  interface Window {
    /** The host draws the folders' drawer itself. */
    __orvexFilesDrawer?: boolean;
  }
}

function nativeDrawer() {
  const handler = window.webkit?.messageHandlers?.orvexAssistantDrawer;
  return window.__orvexFilesDrawer && handler?.postMessage ? handler : undefined;
}

function openPage(query: URLSearchParams, mainTitle: string): boolean {
  const [address] = window.location.href.split('#');
  return openOrvexPage({ mainUrl: `${address}#/files?${query}`, mainTitle, whiteThemeMark: '0' });
}

/** The user's own files, on this device or in the cloud. */
export function FilesPage() {
  const [query, setQuery] = useSearchParams();
  const leavePage = useLeavePage();
  const stepBack = useStepBack();
  const [display, setDisplay] = useState<Display>({ view: 'list', sort: 'time' });
  const place = readPlace(query);
  const { source, path } = place;
  const owner = filesOwnerId();
  const showFolder = (folder: FolderChoice) => setQuery(folderQuery(query, folder), { replace: true });
  // Another user has other folders.
  const { revision } = useAccountScopeGuard(() => showFolder({ source, path: '' }));

  useEffect(() => {
    nativeDrawer()?.postMessage?.({ action: 'state', value: JSON.stringify({ source, path }) });
  }, [source, path]);

  const openFolder = (folder: FolderChoice) => {
    const next = nativeFolderQuery(query, folder);
    if (!openPage(next, next.get('folderTitle') ?? '')) showFolder(folder);
  };
  const leave = () => {
    const step = backStepOf(place);
    if (step === 'parent') showFolder(parentFolder(place));
    else if (step === 'close-page') leavePage();
    else if (!(step === 'host' && nativeGoBack()) && !place.isTab) stepBack();
  };
  /** The host's title bar stays in sight above whatever lies over the folder. */
  const goBack = () => {
    if (!window.__orvexFilesPreviewBack?.()) leave();
  };

  return (
    <HeaderPage
      title={place.title}
      backgroundColor="var(--orvex-surface)"
      nativeMode="full"
      showBack={place.hasBack || !place.isTab}
      onBack={goBack}
    >
      <LibraryFolder
        key={`${revision} ${source} ${path}`}
        place={place}
        owner={owner}
        display={display}
        onDisplay={setDisplay}
        onFolder={openFolder}
        openInHost={(entry: FileEntry) => openPage(previewQuery(query, place, entry), entry.name)}
        hasDrawer={!nativeDrawer()}
        onDrawer={() =>
          nativeDrawer()?.postMessage?.({ action: 'open', scope: JSON.stringify({ source, path }) })
        }
        onLeave={leave}
      />
    </HeaderPage>
  );
}
