/*
 * Lets the user pick a folder of the library and copies a project file there. The picker supplies
 * the chosen folder with its entries; from these a free name is worked out, both for the summary
 * and for the copy itself. If that name differs from the file's own, the user must agree before
 * the copy starts. Success shows a toast and closes the dialog, while a failure is shown in the
 * picker.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { FolderPicker } from '~/files/library/FolderPicker';
import { createCloudFolder, listCloudEntries } from '~/files/store/cloudFilesService';
import { cloudRequest } from '~/files/store/cloudRequest';
import { createCloudFilesApi, uniqueEntryName } from '~/files/store/createCloudFilesApi';
import { type FileEntry, joinEntryPath } from '~/files/store/FileEntry';
import { confirm } from '~/ui/confirm';
import { showToast } from '~/ui/showToast';
import { tellBeside } from '~/ui/tellBeside';
import { useBusyAction } from '~/ui/useBusyAction';
import { errorText } from '../frame/errorText';
import { checkedStoragePath } from './storagePath';
import { validateCloudEntryName } from './validateCloudEntryName';

/** A file of a project. */
export interface LibrarySaveSource {
  projectId: string;
  storagePath: string;
  name: string;
}

interface SaveToLibraryDialogProps {
  source: LibrarySaveSource;
  onClose: () => void;
}

const { cloneProjectFile } = createCloudFilesApi(cloudRequest);

/**
 * The summary and the saving both use this, so the user reads the name by the same rule that the
 * copy follows.
 */
const freeNameFor = (name: string, entries: readonly FileEntry[]) =>
  uniqueEntryName(name, new Set(entries.map((entry) => entry.name)));

/** Copies a file of a project into a folder of the user's own library. */
export function SaveToLibraryDialog({ source, onClose }: SaveToLibraryDialogProps) {
  const { t } = useTranslation();
  const [error, setError] = useState('');
  const { run } = useBusyAction(onClose);
  const { projectId, storagePath, name } = source;

  const save = (folder: string, entries: FileEntry[]) => {
    const newName = freeNameFor(name, entries);
    // Names both the old and the new name, as the file will not be called what the user expects.
    const agree = () =>
      confirm({
        title: t('work.fileExists'),
        content: t('work.fileExistsRename', { name, newName }),
        confirmText: t('work.confirmSave'),
      });
    // Being async, it turns an error thrown by checkedStoragePath into a rejected promise, so that
    // a bad path takes the same way as a failed request.
    const copy = async () =>
      cloneProjectFile(projectId, checkedStoragePath(storagePath), joinEntryPath(folder, newName));
    setError('');
    // The question is passed along only when the name had to change; otherwise the copy needs no
    // further consent.
    return run('save', copy, {
      ...(newName !== name && { confirm: agree }),
      tell: () => void showToast(t('work.savedToLibrary')),
      onSuccess: onClose,
      onError: tellBeside(setError, (failure) => errorText(failure, t('work.saveFailed'))),
    });
  };
  return (
    <FolderPicker
      title={t('work.saveToFileLibrary')}
      confirmText={t('work.saveHere')}
      busyText={t('work.saving')}
      loadEntries={listCloudEntries}
      createFolder={async (path, folder) => createCloudFolder(path, validateCloudEntryName(folder))}
      error={error}
      onConfirm={save}
      onClose={onClose}
      renderSummary={(path, entries) => (
        <p>
          <strong>{name}</strong>{' '}
          {t('work.targetFolder', {
            path: path || t('work.rootFolder'),
            name: freeNameFor(name, entries),
          })}
        </p>
      )}
    />
  );
}
