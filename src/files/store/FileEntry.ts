/** One file or folder of the library: on this device, or in the personal space of the cloud. */
export interface FileEntry {
  id: string;
  /** Names from the root joined by "/"; "" is the root itself. */
  path: string;
  name: string;
  /** "directory", "dir" and "folder" are folders, everything else is a file. */
  type: string;
  size?: number;
  /** Times in whichever field the source fills: milliseconds, seconds or a text. */
  last_modified?: string;
  update_at?: number | string;
  updated_at?: number | string;
  updatedAt?: number | string;
  modified_at?: number | string;
  /** Of a file in the cloud. */
  file_id?: string;
  /** The content of a file on this device. */
  blob?: Blob;
  /** How much lies directly in a folder; only listings tell. */
  item_count?: number;
}

const FOLDER_TYPES = ['directory', 'dir', 'folder'];

export const isDirectoryEntry = ({ type }: Pick<FileEntry, 'type'>): boolean => FOLDER_TYPES.includes(type);
