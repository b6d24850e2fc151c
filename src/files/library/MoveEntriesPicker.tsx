import { isDirectoryEntry, parentPathOf } from '../store/FileEntry';
import { FolderPicker } from './FolderPicker';
import { libraryOf, type LibrarySource } from './libraryOf';
import type { LibraryOperation } from './runLibraryOperation';

interface MoveEntriesPickerProps {
  operation: LibraryOperation;
  source: LibrarySource;
  owner: string;
  error: string;
  isBusy: boolean;
  onRun: (input: { destination: string }) => void;
  onClose: () => void;
}

/** Chooses where entries go: not into themselves, and not where all of them are. */
export function MoveEntriesPicker({
  operation: { targets },
  source,
  owner,
  error,
  isBusy,
  onRun,
  onClose,
}: MoveEntriesPickerProps) {
  const library = libraryOf(source, owner);
  const isWithinMoved = (path: string) =>
    targets.some((entry) => isDirectoryEntry(entry) && `${path}/`.startsWith(`${entry.path}/`));
  return (
    <FolderPicker
      title={`移动到${source === 'local' ? '本地' : '云端'}文件夹`}
      confirmText="移动到此处"
      busyText="正在移动…"
      loadEntries={library.list}
      createFolder={library.createFolder}
      busy={isBusy}
      error={error}
      onConfirm={(destination) => onRun({ destination })}
      onClose={onClose}
      isFolderDisabled={isWithinMoved}
      isTargetDisabled={(path) =>
        isWithinMoved(path) || targets.every((entry) => parentPathOf(entry.path) === path)
      }
    />
  );
}
