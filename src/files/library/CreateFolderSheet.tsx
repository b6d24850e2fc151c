import type { SheetBodyProps } from '~/ui/sheet/sheetBodies';
import { CreateFolderDialog } from './CreateFolderDialog';
import { libraryOf, type LibrarySource } from './libraryOf';

interface FolderPlace {
  source: LibrarySource;
  path: string;
  owner: string;
}

/** The same dialog where the host lays it over the library's page. */
export const CreateFolderSheet = ({ data, onAction, ...sheet }: SheetBodyProps<FolderPlace>) => (
  <CreateFolderDialog
    visible={sheet.visible}
    onClose={sheet.onClose}
    afterClose={sheet.afterClose}
    createFolder={(name) => libraryOf(data.source, data.owner).createFolder(data.path, name)}
    onCreated={() => onAction({ name: 'created' })}
  />
);
