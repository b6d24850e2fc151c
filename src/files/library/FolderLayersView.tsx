import { useEffect, useEffectEvent, useState } from 'react';
import { createPortal } from 'react-dom';
import { IconButton } from '~/ui/controls/IconButton';
import type { Loaded } from '~/ui/load/useLoad';
import { WorkListActionSheet } from '~/ui/sheet/WorkListActionSheet';
import { showToast } from '~/ui/showToast';
import { type EntryAction, FilePreviewDialog } from '../preview/FilePreviewDialog';
import { LibraryFailure } from '../preview/LibraryFailure';
import { type FileEntry, isDirectoryEntry } from '../store/FileEntry';
import { type Display, DisplaySheet } from './DisplaySheet';
import { FilesDrawer } from './FilesDrawer';
import { FolderCreation } from './FolderCreation';
import './FolderLayersView.css';
import type { FolderChoice, LibraryPlace } from './libraryAddress';
import { libraryOf } from './libraryOf';
import { MoveEntriesPicker } from './MoveEntriesPicker';
import { OperationDialog } from './OperationDialog';
import type { LibraryOperation } from './runLibraryOperation';
import { type FolderLayers, uppermostOf } from './useFolderLayers';
import { useHostBack } from '../useHostBack';
import type { LibraryActions } from './useLibraryActions';

interface FolderLayersViewProps {
  place: LibraryPlace;
  owner: string;
  display: Display;
  onDisplay: (display: Display) => void;
  entries: readonly FileEntry[] | undefined;
  listing: Loaded<unknown>;
  actions: LibraryActions;
  layers: FolderLayers;
  open: (layer: FolderLayers) => void;
  close: (name: keyof FolderLayers) => void;
  onOpen: (entry: FileEntry) => void;
  onFolder: (folder: FolderChoice) => void;
  onDrawer: () => void;
  onSelect: () => void;
  onDone: (done: readonly FileEntry[]) => void;
  /** Out of a page that shows one file only. */
  onLeave: () => void;
}

/** A page of the host's that shows one file, before that file is there. */
function PreviewFrame({ listing, onLeave }: Pick<FolderLayersViewProps, 'listing' | 'onLeave'>) {
  return createPortal(
    <section className="preview-frame">
      <header>
        <IconButton icon="back" label="返回文件列表" onClick={onLeave} />
        <h1>文件预览</h1>
      </header>
      {listing.status === 'failed' ? (
        <LibraryFailure error={listing.error} onRetry={listing.retry} />
      ) : (
        <p role="status">{listing.status === 'ready' ? '文件不存在，请返回列表' : '正在读取文件…'}</p>
      )}
    </section>,
    document.body,
  );
}

/** Everything that lies over a folder's list. */
export function FolderLayersView(props: FolderLayersViewProps) {
  const { place, owner, display, entries, listing, actions, layers, open, close } = props;
  const { source, path } = place;
  const { isBusy } = actions;
  const { operation, entry } = layers;
  /** A page for one file shows it by itself. */
  const isPreviewPage = !!place.preview;
  const preview = isPreviewPage
    ? entries?.find(({ id, path: filePath }) => (id || filePath) === place.preview)
    : layers.preview;

  const closePreview = isPreviewPage ? props.onLeave : () => close('preview');

  const uppermost = uppermostOf(layers);
  useHostBack(!!uppermost, () => {
    if (uppermost && !(isBusy && (uppermost === 'operation' || uppermost === 'create'))) close(uppermost);
  });

  // As long as the dialog is open, the way back would close that one in place of the page.
  const [isGone, setIsGone] = useState(false);
  const leave = useEffectEvent(props.onLeave);
  useEffect(() => {
    if (isGone && !operation) leave();
  }, [isGone, operation]);

  const start = (type: LibraryOperation['type'], target: FileEntry) =>
    open({ operation: { type, targets: [target] } });
  const act = (action: EntryAction) => {
    if (!preview) return;
    if (action === 'chat') void actions.addToChat([preview]);
    else start(action, preview);
  };
  const run = (input: { name?: string; destination?: string }) => {
    if (!operation) return;
    void actions.operate(operation, input, (done, failed, error) => {
      props.onDone(done);
      // It has another name or place now, or none.
      if (done.some(({ id }) => id === preview?.id)) {
        if (isPreviewPage) setIsGone(true);
        else close('preview');
      }
      if (failed.length) open({ operation: { ...operation, targets: failed, error } });
      else close('operation');
    });
  };
  const dialog = {
    error: operation?.error ?? '',
    isBusy,
    onRun: run,
    onClose: () => close('operation'),
  };
  const noun = entry && isDirectoryEntry(entry) ? '文件夹' : '文件';

  return (
    <>
      {layers.drawer && (
        <FilesDrawer
          source={source}
          path={path}
          owner={owner}
          onClose={() => close('drawer')}
          onFolder={(folder) => {
            // The host may show it in another page, or it is the one behind the drawer.
            close('drawer');
            props.onFolder(folder);
          }}
          onCreate={() => {
            close('drawer');
            open({ create: true });
          }}
        />
      )}
      {layers.create && (
        <FolderCreation
          place={{ source, path, owner }}
          createFolder={(name) => libraryOf(source, owner).createFolder(path, name)}
          onClose={() => close('create')}
          onCreated={() => {
            close('create');
            void showToast('文件夹已创建');
            listing.retry();
          }}
        />
      )}
      <WorkListActionSheet
        visible={!!entry}
        title={entry?.name ?? ''}
        onClose={() => close('entry')}
        actions={
          entry
            ? [
                { id: 'open', label: `打开${noun}`, onSelect: () => props.onOpen(entry) },
                { id: 'rename', label: '重命名', onSelect: () => start('rename', entry) },
                { id: 'move', label: `移动${noun}`, onSelect: () => start('move', entry) },
                { id: 'delete', label: `删除${noun}`, danger: true, onSelect: () => start('delete', entry) },
              ].map((action) => ({ ...action, disabled: isBusy }))
            : []
        }
      />
      <DisplaySheet
        visible={!!layers.menu}
        display={display}
        onDisplay={props.onDisplay}
        more={
          layers.menu === 'extended'
            ? {
                onSelect: () => {
                  close('menu');
                  props.onSelect();
                },
                onFolders: props.onDrawer,
              }
            : undefined
        }
        onClose={() => close('menu')}
      />
      {isPreviewPage && !preview && !operation && <PreviewFrame listing={listing} onLeave={props.onLeave} />}
      {preview && (
        <FilePreviewDialog
          key={preview.id}
          entry={preview}
          source={source}
          onClose={closePreview}
          onAction={act}
        />
      )}
      {operation?.type === 'move' && (
        <MoveEntriesPicker {...dialog} operation={operation} source={source} owner={owner} />
      )}
      {operation && operation.type !== 'move' && <OperationDialog {...dialog} operation={operation} />}
    </>
  );
}
