import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { IconButton } from '~/ui/controls/IconButton';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import type { LibrarySaveSource } from './SaveToLibraryDialog';

const SaveToLibraryDialog = lazyComponent(() =>
  import('./SaveToLibraryDialog').then((m) => m.SaveToLibraryDialog),
);

/** Beside a file of a project: a copy for the user's own library. */
export function SaveFileButton({ projectId, storagePath, name }: LibrarySaveSource) {
  const { t } = useTranslation();
  const [isOpen, setOpen] = useState(false);
  const path = storagePath.trim();
  return (
    <>
      <IconButton
        icon="addToList"
        label={t('work.saveNamedToLibrary', { name })}
        title={t(path ? 'work.saveToFileLibrary' : 'work.missingStoragePath')}
        disabled={!path}
        onClick={() => setOpen(true)}
      />
      {isOpen && (
        <LazyPart onClose={() => setOpen(false)}>
          <SaveToLibraryDialog
            source={{ projectId, storagePath: path, name }}
            onClose={() => setOpen(false)}
          />
        </LazyPart>
      )}
    </>
  );
}
