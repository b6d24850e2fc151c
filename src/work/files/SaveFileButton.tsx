/*
 * Offers a button, with words or as an icon, that opens the dialog for copying a project file into
 * the library. The button and the dialog share the trimmed path, and without a path the dialog
 * can't be opened.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Button } from '~/ui/controls/Button';
import { IconButton } from '~/ui/controls/IconButton';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import type { LibrarySaveSource } from './SaveToLibraryDialog';

/**
 * The dialog's code is imported dynamically; the import of LibrarySaveSource above is type-only
 * and doesn't pull it in.
 */
const SaveToLibraryDialog = lazyComponent(() =>
  import('./SaveToLibraryDialog').then((m) => m.SaveToLibraryDialog),
);

interface SaveFileButtonProps extends LibrarySaveSource {
  /** The file isn't named beside it. */
  isWorded?: boolean;
}

/** Beside a file of a project: a copy for the user's own library. */
export function SaveFileButton({ projectId, storagePath, name, isWorded = false }: SaveFileButtonProps) {
  const { t } = useTranslation();
  const [isOpen, setOpen] = useState(false);
  // A path of nothing but spaces counts as missing: the button is disabled and its title says why.
  const path = storagePath.trim();
  const label = t('work.saveNamedToLibrary', { name });
  // Both forms of the button take these same properties.
  const button = {
    title: t(path ? 'work.saveToFileLibrary' : 'work.missingStoragePath'),
    disabled: !path,
    onClick: () => setOpen(true),
  };
  return (
    <>
      {isWorded ? (
        <Button isSmall {...button} aria-label={label}>
          {t('work.saveToFileLibrary')}
        </Button>
      ) : (
        <IconButton icon="addToList" label={label} {...button} />
      )}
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
