import { newStamp } from '~/app/base/records/newStamp';
import { useEffect, useEffectEvent, useState } from 'react';
import { hasSheetPage, type SheetPageWay, useSheetPage } from '~/ui/sheet/useSheetPage';
import { cloudErrorText } from '../store/cloudErrorText';
import { CreateFolderDialog } from './CreateFolderDialog';
import type { LibrarySource } from './libraryOf';

declare global {
  interface Window {
    /** The host has a dialog of its own for the name of a folder. */
    __orvexNativeFolderCreateSupported?: boolean;
  }
}

interface FolderCreationProps {
  place: { source: LibrarySource; path: string; owner: string };
  createFolder: (name: string) => Promise<unknown>;
  onClose: () => void;
  onCreated: () => void;
}

/** The better one first. */
const SHEET_PAGES: SheetPageWay[] = ['orvexRemake', 'orvexCreativeShare'];

const handlers = () => window.webkit?.messageHandlers ?? {};

type Way = 'host' | 'composer' | 'page';

function findWay(): Way {
  if (handlers().orvexRemake && window.__orvexNativeFolderCreateSupported) return 'host';
  return SHEET_PAGES.some(hasSheetPage) ? 'composer' : 'page';
}

/** The host asks for the name, again as long as it can't be taken. */
function HostDialog({ createFolder, onClose, onCreated }: FolderCreationProps) {
  const create = useEffectEvent(createFolder);
  const end = useEffectEvent((isCreated: boolean) => (isCreated ? onCreated() : onClose()));
  useEffect(() => {
    const requestId = `folder-create-${newStamp()}`;
    const tell = (state: { visible: boolean; error?: string }) =>
      handlers().orvexRemake?.postMessage?.({ action: 'filesCreateFolder', requestId, ...state });
    let isBusy = false;
    let hasEnded = false;
    const handle = ({ detail }: CustomEventInit<{ requestId?: string; action?: string; name?: unknown }>) => {
      if (detail?.requestId !== requestId || hasEnded) return;
      if (detail.action === 'cancel') end(false);
      if (detail.action !== 'submit' || typeof detail.name !== 'string' || isBusy) return;
      isBusy = true;
      create(detail.name)
        .then(
          () => hasEnded || end(true),
          (error: unknown) => hasEnded || tell({ visible: true, error: cloudErrorText(error) }),
        )
        .finally(() => {
          isBusy = false;
        });
    };
    window.addEventListener('orvex:folder-create-action', handle);
    tell({ visible: true });
    return () => {
      hasEnded = true;
      window.removeEventListener('orvex:folder-create-action', handle);
      tell({ visible: false });
    };
  }, []);
  return null;
}

/** The host lays this application's own dialog over its controls. */
function ComposerDialog({ place: { source, path, owner }, onClose, onCreated }: FolderCreationProps) {
  const state = { kind: 'files-create-folder', source, path, owner };
  useSheetPage(SHEET_PAGES.find(hasSheetPage)!, state, ({ action, selection }) => {
    if (action === 'close') onClose();
    if (action === 'select' && selection === 'folder-created') onCreated();
  });
  return null;
}

/** Makes a folder, asked for in the best way that the host has. */
export function FolderCreation(props: FolderCreationProps) {
  const [way] = useState(findWay);
  if (way === 'host') return <HostDialog {...props} />;
  if (way === 'composer') return <ComposerDialog {...props} />;
  const { createFolder, onClose, onCreated } = props;
  return <CreateFolderDialog visible createFolder={createFolder} onClose={onClose} onCreated={onCreated} />;
}
