/*
 * Shows one cloud folder at a time and lets the user search it, walk through folders, and either
 * choose files or manage them. With `onToggleFile` it only chooses: files are toggled and the menu
 * of an entry is left out. Otherwise the menu leads to download, share, rename, move and delete.
 * `path` decides what is loaded, and `moved` turns the same list into a picker for the target
 * folder. Actions started through `act` share one busy state and one error line.
 */
import { useState } from 'react';
import { createPortal } from 'react-dom';
import { useTranslation } from 'react-i18next';
import { FileShareSheet } from '~/chat/share/file/FileShareSheet';
import { EntryList } from '~/files/library/EntryList';
import { FilePreviewDialog } from '~/files/preview/FilePreviewDialog';
import { listCloudEntries, moveCloudEntry } from '~/files/store/cloudFilesService';
import { type FileEntry, isDirectoryEntry, joinEntryPath, parentPathOf } from '~/files/store/FileEntry';
import { saveEntry } from '~/files/transfer/saveEntry';
import { Button } from '~/ui/controls/Button';
import { IconButton } from '~/ui/controls/IconButton';
import { SearchField } from '~/ui/controls/SearchField';
import { ModalPage } from '~/ui/layer/ModalPage';
import { useModal } from '~/ui/layer/useModal';
import { LoadState } from '~/ui/load/LoadState';
import { useLoad } from '~/ui/load/useLoad';
import { ActionSheet } from '~/ui/sheet/ActionSheet';
import { showToast } from '~/ui/showToast';
import { tellBeside } from '~/ui/tellBeside';
import { useBusyAction } from '~/ui/useBusyAction';
import { errorText } from '../frame/errorText';
import './CloudLibraryBrowser.css';
import { type CloudOperation, CloudOperationDialog } from './CloudOperationDialog';
import { FolderTrail } from './FolderTrail';
import { shareLibraryFile } from './shareLibraryFile';

interface CloudLibraryBrowserProps {
  onClose: () => void;
  /** Files are chosen instead of managed. */
  onToggleFile?: (file: FileEntry) => void;
  /**
   * Compared with `file_id`, not with the `id` of an entry; the list gets them translated into
   * entry ids below.
   */
  selectedFileIds?: readonly string[];
}

/** Folders first, each kind in the order of the service. */
function entriesCalled(entries: readonly FileEntry[], words: string): FileEntry[] {
  // Blank words become an empty string, which is found in each name, so the whole folder stays.
  const wanted = words.trim().toLocaleLowerCase();
  const found = entries.filter(({ name }) => name.toLocaleLowerCase().includes(wanted));
  // Two passes, as `filter` keeps the order it finds: b.txt, Z, a.txt, C with folders Z and C
  // becomes Z, C, b.txt, a.txt.
  return [...found.filter(isDirectoryEntry), ...found.filter((entry) => !isDirectoryEntry(entry))];
}

/** The user's own files in the cloud, over a screen of the work area. */
export function CloudLibraryBrowser({
  onClose,
  onToggleFile,
  selectedFileIds = [],
}: CloudLibraryBrowserProps) {
  const { t } = useTranslation();
  // The empty path is the top folder.
  const [path, setPath] = useState('');
  const [words, setWords] = useState('');
  const [chosen, setChosen] = useState<FileEntry>();
  const [seen, setSeen] = useState<FileEntry>();
  const [operation, setOperation] = useState<CloudOperation>();
  /** While it is being moved, the user walks to where it shall go. */
  const [moved, setMoved] = useState<FileEntry>();
  // The share sheet is open as long as `url` isn't empty. The name is kept beside it because
  // `chosen` is cleared when the action sheet closes.
  const [link, setLink] = useState({ url: '', name: '' });
  const [error, setError] = useState('');
  const { busyId, run } = useBusyAction();
  const isBusy = busyId !== null;
  const modal = useModal({
    label: moved ? t('work.moveNamedQuoted', { name: moved.name }) : t('work.fileLibrary'),
    onClose,
  });
  // The folder is part of the key, so each folder has a key of its own: the top one is "/", the
  // folder a is "/a".
  const listing = useLoad(`/${path}`, () => listCloudEntries(path));
  const found = entriesCalled(listing.data ?? [], words);
  // Only folders can take the moved entry, so files are hidden during a move.
  const entries = moved ? found.filter(isDirectoryEntry) : found;

  // Search words and errors belong to the folder that is being left. Words that stayed would hide
  // entries of the next one.
  const goTo = (folder: string) => {
    setPath(folder);
    setWords('');
    setError('');
  };
  // Folders are walked into in both modes; only for files does it matter whether they are being
  // chosen or looked at.
  const open = (entry: FileEntry) => {
    if (isDirectoryEntry(entry)) goTo(entry.path);
    else if (onToggleFile) onToggleFile(entry);
    else setSeen(entry);
  };
  const end = () => {
    setOperation(undefined);
    setMoved(undefined);
  };
  // Runs after a move as well as after the dialog's operations. The listing must be loaded again,
  // since the one on the screen still shows the folder as it was before.
  const finish = (message: string) => {
    end();
    listing.retry();
    void showToast(message, { icon: 'success' });
  };
  const act = <Result,>(
    action: () => Promise<Result>,
    failed: string,
    onSuccess?: (result: Result) => void,
  ) => {
    // An old error goes before the new attempt starts, so that it can't be taken for its result.
    setError('');
    void run('act', action, {
      onSuccess,
      onError: tellBeside(setError, (failure) => errorText(failure, failed)),
    });
  };
  const moveHere = (entry: FileEntry) => {
    const target = joinEntryPath(path, entry.name);
    // A folder can't go into itself or below. With a/b being moved, "a/b/c/" starts with "a/b/"
    // and is refused. The closing slashes matter: "a/bc/" doesn't start with "a/b/", so the
    // neighbour a/bc is allowed.
    const isWithin = isDirectoryEntry(entry) && `${path}/`.startsWith(`${entry.path}/`);
    // An equal target means that the entry already lies in this folder. Nothing is sent in either
    // case.
    if (target === entry.path || isWithin) return setError(t('work.chooseOtherFolder'));
    return act(
      () => moveCloudEntry(entry, target),
      t('work.operationFailed'),
      () => finish(t('work.operationSucceeded')),
    );
  };
  const optionsOf = (entry: FileEntry) => {
    const { name } = entry;
    // Download and share are disabled for a file without a `file_id`, and the title says why.
    // Rename, move and delete are offered all the same.
    const lacksId = { disabled: !entry.file_id, title: entry.file_id ? undefined : t('work.missingFileId') };
    const forFiles = [
      {
        id: 'download',
        label: t('work.download'),
        ...lacksId,
        onSelect: () => act(() => saveEntry(entry, 'cloud'), t('work.downloadFailed')),
      },
      {
        id: 'share',
        label: t('work.share'),
        ...lacksId,
        onSelect: () =>
          act(
            () => shareLibraryFile(entry),
            t('work.shareFailed'),
            (url) => setLink({ url, name }),
          ),
      },
    ];
    return [
      ...(isDirectoryEntry(entry) ? [] : forFiles),
      { id: 'rename', label: t('work.renameShort'), onSelect: () => setOperation({ type: 'rename', entry }) },
      {
        id: 'move',
        label: t('work.move'),
        // The walk to the target begins at the top folder, wherever the entry lies.
        onSelect: () => {
          setMoved(entry);
          goTo('');
        },
      },
      {
        id: 'delete',
        label: t('work.delete'),
        danger: true,
        onSelect: () => setOperation({ type: 'delete', entry }),
      },
    ];
  };
  // The foot has three forms, tried in this order: the count of chosen files, the button for a new
  // folder, and the two buttons of a move.
  const foot = () => {
    if (onToggleFile) {
      return (
        <>
          <span aria-live="polite">{t('work.selectedFileCount', { count: selectedFileIds.length })}</span>
          <Button kind="filled" onClick={onClose}>
            {t('work.done')}
          </Button>
        </>
      );
    }
    if (!moved) {
      return (
        <Button
          disabled={isBusy || listing.status !== 'ready'}
          onClick={() => setOperation({ type: 'create' })}
        >
          {t('work.newFolder')}
        </Button>
      );
    }
    // Leads back to the folder of the entry. `moved` still holds the entry after `end`, because
    // the new state is only seen by the next render.
    const giveUp = () => {
      end();
      goTo(parentPathOf(moved.path));
    };
    return (
      <>
        <Button disabled={isBusy} onClick={giveUp}>
          {t('work.cancelMove')}
        </Button>
        <Button
          kind="filled"
          isBusy={isBusy}
          disabled={listing.status !== 'ready'}
          onClick={() => moveHere(moved)}
        >
          {isBusy ? t('work.moving') : t('work.moveHere')}
        </Button>
      </>
    );
  };

  // Drawn into the body, outside the markup of the screen below, while React's context and events
  // still follow the component tree.
  return createPortal(
    <ModalPage {...modal} className="orvex-work-cloud">
      <header className="orvex-work-cloud__head">
        <FolderTrail path={path} disabled={isBusy} onOpen={goTo} />
        <IconButton icon="close" label={t('work.close')} disabled={isBusy} onClick={onClose} />
      </header>
      <div className="orvex-work-cloud__search">
        <SearchField label={t('work.searchCurrentFolder')} value={words} onChange={setWords} />
      </div>
      <div className="orvex-work-cloud__list">
        {entries.length > 0 ? (
          <EntryList
            entries={entries}
            disabled={isBusy}
            selectedIds={
              onToggleFile &&
              new Set(
                entries.flatMap(({ id, file_id: fileId = '' }) =>
                  selectedFileIds.includes(fileId) ? id : [],
                ),
              )
            }
            isDisabled={(entry) => !!onToggleFile && !isDirectoryEntry(entry) && !entry.file_id}
            onOpen={open}
            onMore={onToggleFile || moved ? undefined : setChosen}
          />
        ) : (
          <LoadState
            of={listing}
            waiting={t('work.loadingFolder')}
            failed={t('work.folderLoadFailed')}
            empty={found.length === 0 && t(words.trim() ? 'work.noMatchingCloudFiles' : 'work.emptyFolder')}
          />
        )}
      </div>
      {error && (
        <p className="orvex-work-cloud__error" role="alert">
          {error}
        </p>
      )}
      <footer className="orvex-work-cloud__foot">{foot()}</footer>
      <ActionSheet
        visible={!!chosen}
        title={chosen?.name ?? ''}
        cancelText={t('work.cancel')}
        over="previews"
        actions={chosen ? optionsOf(chosen) : []}
        onClose={() => setChosen(undefined)}
      />
      {operation && <CloudOperationDialog operation={operation} path={path} onDone={finish} onClose={end} />}
      {seen && <FilePreviewDialog entry={seen} source="cloud" onClose={() => setSeen(undefined)} />}
      <FileShareSheet
        visible={link.url !== ''}
        shareUrl={link.url}
        fileName={link.name}
        onClose={() => setLink({ url: '', name: '' })}
      />
    </ModalPage>,
    document.body,
  );
}
