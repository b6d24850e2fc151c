/*
 * Turns a cloud operation into the dialog it needs: a question before deleting, or a field for a
 * name when creating or renaming. The dialogs get the request as a callback, and after success
 * `onDone` receives the translated message to show. What is to be done with the list then is left
 * to the caller.
 */
import { useTranslation } from 'react-i18next';
import { createCloudFolder, deleteCloudEntry, moveCloudEntry } from '~/files/store/cloudFilesService';
import { type FileEntry, isDirectoryEntry, joinEntryPath, parentPathOf } from '~/files/store/FileEntry';
import { errorText } from '../frame/errorText';
import { WorkConfirmDialog } from '../frame/WorkConfirmDialog';
import { WorkNameDialog } from '../frame/WorkNameDialog';
import { validateCloudEntryName } from './validateCloudEntryName';

/**
 * Only creating has no entry, so the check of `type` is what makes `entry` readable below.
 */
export type CloudOperation = { type: 'create' } | { type: 'rename' | 'delete'; entry: FileEntry };

interface CloudOperationDialogProps {
  operation: CloudOperation;
  /** The folder on the screen. */
  path: string;
  /** Told what to say. */
  onDone: (message: string) => void;
  onClose: () => void;
}

const NAME_MAX_LENGTH = 255;

/** What is wrong with a name, in words for the user. */
function faultOf(name: string): string | null {
  // The validator reports a bad name by throwing. Here that becomes a text, and null means that
  // the name will do.
  try {
    validateCloudEntryName(name);
    return null;
  } catch (error) {
    return errorText(error);
  }
}

/** Asks for a name, or whether an entry shall really go. */
export function CloudOperationDialog({ operation, path, onDone, onClose }: CloudOperationDialogProps) {
  const { t } = useTranslation();
  if (operation.type === 'delete') {
    const { entry } = operation;
    // Only the question about a folder mentions its contents.
    const suffix = isDirectoryEntry(entry) ? t('work.folderContentsSuffix') : '';
    return (
      <WorkConfirmDialog
        title={t('work.confirmDelete')}
        question={t('work.confirmDeleteCloudItem', { name: entry.name, suffix })}
        action={() => deleteCloudEntry(entry)}
        onDone={() => onDone(t('work.deleted'))}
        onClose={onClose}
      />
    );
  }
  // Undefined means that a folder is created. A rename is a move within the parent folder: with
  // old.txt in the folder a, the name new.txt leads to a/new.txt.
  const renamed = operation.type === 'rename' ? operation.entry : undefined;
  return (
    <WorkNameDialog
      title={renamed ? t('work.rename') : t('work.newFolder')}
      label={t('work.name')}
      name={renamed?.name ?? ''}
      maxLength={NAME_MAX_LENGTH}
      check={faultOf}
      confirmText={t('work.confirm')}
      save={(name) =>
        renamed
          ? moveCloudEntry(renamed, joinEntryPath(parentPathOf(renamed.path), name))
          : createCloudFolder(path, name)
      }
      onSaved={() => onDone(t('work.operationSucceeded'))}
      onClose={onClose}
    />
  );
}
