import {
  createCloudFolder,
  deleteCloudEntry,
  listCloudEntries,
  moveCloudEntry,
} from '../store/cloudFilesService';
import type { FileEntry } from '../store/FileEntry';
import { createLocalFolder, deleteLocalEntry, listLocalEntries, moveLocalEntry } from '../store/localEntries';

export type LibrarySource = 'local' | 'cloud';

/** One of the two places where somebody's files lie. */
export interface Library {
  list: (path: string) => Promise<FileEntry[]>;
  createFolder: (path: string, name: string) => Promise<unknown>;
  move: (entry: FileEntry, newPath: string) => Promise<unknown>;
  remove: (entry: FileEntry) => Promise<unknown>;
}

const cloud: Library = {
  list: listCloudEntries,
  createFolder: createCloudFolder,
  move: moveCloudEntry,
  remove: deleteCloudEntry,
};

export const libraryOf = (source: LibrarySource, owner: string): Library =>
  source === 'cloud'
    ? cloud
    : {
        list: (path) => listLocalEntries(owner, path),
        createFolder: (path, name) => createLocalFolder(owner, path, name),
        move: (entry, newPath) => moveLocalEntry(owner, entry, newPath),
        remove: (entry) => deleteLocalEntry(owner, entry),
      };
