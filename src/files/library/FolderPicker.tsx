import { type ReactNode, useState } from 'react';
import { createPortal } from 'react-dom';
import { Button } from '~/ui/controls/Button';
import { IconButton } from '~/ui/controls/IconButton';
import { ModalPage } from '~/ui/layer/ModalPage';
import { useModal } from '~/ui/layer/useModal';
import { useLoad } from '~/ui/load/useLoad';
import { pressableWhen } from '~/ui/controls/pressableWhen';
import { LibraryFailure } from '../preview/LibraryFailure';
import { cloudErrorText } from '../store/cloudErrorText';
import { type FileEntry, isDirectoryEntry, parentPathOf, sortEntries } from '../store/FileEntry';
import { CreateFolderDialog } from './CreateFolderDialog';
import { EntryList } from './EntryList';
import './FolderPicker.css';

interface FolderPickerProps {
  title?: string;
  confirmText?: string;
  busyText?: string;
  loadEntries: (path: string) => Promise<FileEntry[]>;
  /** Without it no folder can be made on the way. */
  createFolder?: (path: string, name: string) => Promise<unknown>;
  /** The caller is at work. */
  busy?: boolean;
  /** What went wrong there. */
  error?: string;
  onConfirm: (path: string, entries: FileEntry[]) => unknown;
  onClose: () => void;
  isFolderDisabled?: (path: string) => boolean;
  isTargetDisabled?: (path: string) => boolean;
  renderSummary?: (path: string, entries: FileEntry[]) => ReactNode;
}

const never = () => false;

/** Walks down a tree of folders to choose one. Its texts are the library's, unless the caller has others. */
export function FolderPicker({
  title = '选择文件夹',
  confirmText = '选择此目录',
  busyText = '处理中…',
  loadEntries,
  createFolder,
  busy = false,
  error = '',
  onConfirm,
  onClose,
  isFolderDisabled = never,
  isTargetDisabled = never,
  renderSummary,
}: FolderPickerProps) {
  const [path, setPath] = useState('');
  const [isCreating, setIsCreating] = useState(false);
  const [isConfirming, setIsConfirming] = useState(false);
  const [failure, setFailure] = useState('');
  const isLocked = busy || isConfirming;
  const modal = useModal({ label: title, onClose: () => isLocked || onClose() });
  const listing = useLoad(`/${path}`, () => loadEntries(path));
  const entries = listing.status === 'ready' ? listing.data : undefined;
  const folders = entries && sortEntries(entries.filter(isDirectoryEntry), 'title');

  const open = (next: string) => {
    setPath(next);
    setFailure('');
  };
  const confirm = async () => {
    if (!entries || isLocked) return;
    setIsConfirming(true);
    setFailure('');
    try {
      await onConfirm(path, entries);
    } catch (reason) {
      if (Object(reason).name !== 'AbortError') setFailure(cloudErrorText(reason));
    } finally {
      setIsConfirming(false);
    }
  };

  return createPortal(
    <ModalPage {...modal} className="orvex-folder-picker">
      <header className="orvex-folder-picker__head">
        <IconButton
          icon="back"
          label="返回上一级"
          disabled={isLocked || !path}
          onClick={() => open(parentPathOf(path))}
        />
        <h1>{title}</h1>
        {createFolder && (
          <IconButton
            icon="add"
            label="新建文件夹"
            disabled={isLocked || !entries}
            onClick={() => setIsCreating(true)}
          />
        )}
        <IconButton icon="close" label="关闭" disabled={isLocked} onClick={onClose} />
      </header>
      <nav className="orvex-folder-picker__path" aria-label="目标目录">
        <button type="button" {...pressableWhen(!isLocked && path !== '', () => open(''))}>
          根目录
        </button>
        {path && ` / ${path}`}
      </nav>
      <div className="orvex-folder-picker__list">
        {listing.status === 'loading' && <p role="status">正在读取目录…</p>}
        {listing.status === 'failed' && <LibraryFailure error={listing.error} onRetry={listing.retry} />}
        {folders?.length === 0 && <p>没有子文件夹</p>}
        {folders && (
          <EntryList
            entries={folders}
            disabled={isLocked}
            isDisabled={(entry) => isFolderDisabled(entry.path)}
            onOpen={(entry) => open(entry.path)}
          />
        )}
      </div>
      <footer className="orvex-folder-picker__foot">
        {entries && renderSummary?.(path, entries)}
        {(error || failure) && <p role="alert">{error || failure}</p>}
        <Button
          kind="filled"
          isBusy={isLocked}
          disabled={!entries || isTargetDisabled(path)}
          onClick={() => void confirm()}
        >
          {isLocked ? busyText : confirmText}
        </Button>
      </footer>
      {createFolder && (
        <CreateFolderDialog
          visible={isCreating}
          over="previews"
          createFolder={(name) => createFolder(path, name)}
          onClose={() => setIsCreating(false)}
          onCreated={() => {
            setIsCreating(false);
            listing.retry();
          }}
        />
      )}
    </ModalPage>,
    document.body,
  );
}
