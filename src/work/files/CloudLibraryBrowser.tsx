import { useState } from 'react';
import { createPortal } from 'react-dom';
import { useTranslation } from 'react-i18next';
import { FileShareSheet } from '~/chat/history/share/file/FileShareSheet';
import { CreateFolderDialog } from '~/files/library/CreateFolderDialog';
import { EntryList } from '~/files/library/EntryList';
import { MoveEntriesPicker } from '~/files/library/MoveEntriesPicker';
import { OperationDialog } from '~/files/library/OperationDialog';
import type { LibraryOperation } from '~/files/library/runLibraryOperation';
import { useLibraryActions } from '~/files/library/useLibraryActions';
import { FilePreviewDialog } from '~/files/preview/FilePreviewDialog';
import { createCloudFolder, listCloudEntries } from '~/files/store/cloudFilesService';
import { type FileEntry, isDirectoryEntry } from '~/files/store/FileEntry';
import { filesOwnerId } from '~/files/store/filesOwnerId';
import { saveEntry } from '~/files/transfer/saveEntry';
import { Button } from '~/ui/controls/Button';
import { IconButton } from '~/ui/controls/IconButton';
import { SearchField } from '~/ui/controls/SearchField';
import { useModal } from '~/ui/layer/useModal';
import { LoadState } from '~/ui/load/LoadState';
import { useLoad } from '~/ui/load/useLoad';
import { ActionSheet } from '~/ui/sheet/ActionSheet';
import './CloudLibraryBrowser.css';
import { FolderTrail } from './FolderTrail';
import { shareLibraryFile } from './shareLibraryFile';

interface CloudLibraryBrowserProps {
  onClose: () => void;
  /** Files are chosen instead of managed. */
  onToggleFile?: (file: FileEntry) => void;
  selectedFileIds?: readonly string[];
}

type Operation = LibraryOperation & { error?: string };

/** Folders first, each kind in the order of the service. */
function entriesCalled(entries: readonly FileEntry[], words: string): FileEntry[] {
  const wanted = words.trim().toLocaleLowerCase();
  const found = entries.filter(({ name }) => name.toLocaleLowerCase().includes(wanted));
  return [...found.filter(isDirectoryEntry), ...found.filter((entry) => !isDirectoryEntry(entry))];
}

/** The user's own files in the cloud, over a screen of the work area. */
export function CloudLibraryBrowser({
  onClose,
  onToggleFile,
  selectedFileIds = [],
}: CloudLibraryBrowserProps) {
  const { t } = useTranslation();
  const [path, setPath] = useState('');
  const [words, setWords] = useState('');
  const [chosen, setChosen] = useState<FileEntry>();
  const [seen, setSeen] = useState<FileEntry>();
  const [operation, setOperation] = useState<Operation>();
  const [isCreating, setCreating] = useState(false);
  const [link, setLink] = useState({ url: '', name: '' });
  const modal = useModal({ label: t('work.fileLibrary'), onClose });
  const listing = useLoad(`/${path}`, () => listCloudEntries(path));
  const owner = filesOwnerId();
  const actions = useLibraryActions({ source: 'cloud', path, owner }, listing.retry);
  const { isBusy } = actions;
  const entries = entriesCalled(listing.data ?? [], words);

  const goTo = (folder: string) => {
    setPath(folder);
    setWords('');
  };
  const open = (entry: FileEntry) => {
    if (isDirectoryEntry(entry)) goTo(entry.path);
    else if (onToggleFile) onToggleFile(entry);
    else setSeen(entry);
  };
  const share = (entry: FileEntry) =>
    actions.open(async () => setLink({ url: await shareLibraryFile(entry), name: entry.name }));
  const optionsOf = (entry: FileEntry) => {
    const start = (type: Operation['type']) => () => setOperation({ type, targets: [entry] });
    const lacksId = { disabled: !entry.file_id, title: entry.file_id ? undefined : t('work.missingFileId') };
    const forFiles = [
      {
        id: 'download',
        label: t('work.download'),
        ...lacksId,
        onSelect: () => void actions.open(() => saveEntry(entry, 'cloud')),
      },
      { id: 'share', label: t('work.share'), ...lacksId, onSelect: () => void share(entry) },
    ];
    return [
      ...(isDirectoryEntry(entry) ? [] : forFiles),
      { id: 'rename', label: t('work.renameShort'), onSelect: start('rename') },
      { id: 'move', label: t('work.move'), onSelect: start('move') },
      { id: 'delete', label: t('work.delete'), danger: true, onSelect: start('delete') },
    ];
  };
  const dialog = operation && {
    operation,
    error: operation.error ?? '',
    isBusy,
    onClose: () => setOperation(undefined),
    onRun: (input: { name?: string; destination?: string }) =>
      void actions.operate(operation, input, (_done, failed, error) =>
        setOperation(failed.length ? { ...operation, targets: failed, error } : undefined),
      ),
  };

  return createPortal(
    <section {...modal} className="orvex-work-cloud">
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
            onMore={onToggleFile ? undefined : setChosen}
          />
        ) : (
          <LoadState
            of={listing}
            waiting={t('work.loadingFolder')}
            failed={t('work.folderLoadFailed')}
            empty={t(words.trim() ? 'work.noMatchingCloudFiles' : 'work.emptyFolder')}
          />
        )}
      </div>
      <footer className="orvex-work-cloud__foot">
        {onToggleFile ? (
          <>
            <span aria-live="polite">{t('work.selectedFileCount', { count: selectedFileIds.length })}</span>
            <Button kind="filled" onClick={onClose}>
              {t('work.done')}
            </Button>
          </>
        ) : (
          <Button disabled={isBusy || listing.status !== 'ready'} onClick={() => setCreating(true)}>
            {t('work.newFolder')}
          </Button>
        )}
      </footer>
      <ActionSheet
        visible={!!chosen}
        title={chosen?.name ?? ''}
        cancelText={t('work.cancel')}
        over="previews"
        actions={chosen ? optionsOf(chosen) : []}
        onClose={() => setChosen(undefined)}
      />
      <CreateFolderDialog
        visible={isCreating}
        over="previews"
        createFolder={(name) => createCloudFolder(path, name)}
        onClose={() => setCreating(false)}
        onCreated={() => {
          setCreating(false);
          listing.retry();
        }}
      />
      {dialog && operation.type === 'move' && <MoveEntriesPicker {...dialog} source="cloud" owner={owner} />}
      {dialog && operation.type !== 'move' && <OperationDialog {...dialog} />}
      {seen && <FilePreviewDialog entry={seen} source="cloud" onClose={() => setSeen(undefined)} />}
      <FileShareSheet
        visible={link.url !== ''}
        shareUrl={link.url}
        fileName={link.name}
        onClose={() => setLink({ url: '', name: '' })}
      />
    </section>,
    document.body,
  );
}
