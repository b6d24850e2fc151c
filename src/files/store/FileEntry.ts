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

/** In the order in which a list by type shows them. */
const KINDS = [
  { key: 'folder', label: '文件夹', extensions: '' },
  { key: 'image', label: '图像', extensions: 'png jpg jpeg gif webp bmp' },
  { key: 'table', label: '表格', extensions: 'xlsx xls xlsm csv' },
  { key: 'file', label: '文件', extensions: '' },
] as const;

export type LibraryFileKind = (typeof KINDS)[number];

/** Lower-cased; a name without a dot is taken whole. */
export const entryExtension = (name: string): string => name.slice(name.lastIndexOf('.') + 1).toLowerCase();

export function fileKindOf(entry: Pick<FileEntry, 'type' | 'name'>): LibraryFileKind {
  if (isDirectoryEntry(entry)) return KINDS[0];
  const extension = entryExtension(entry.name);
  return KINDS.find(({ extensions }) => extensions.split(' ').includes(extension)) ?? KINDS[3];
}

export const joinEntryPath = (parent: string, name: string): string => (parent ? `${parent}/${name}` : name);

export const parentPathOf = (path: string): string => path.slice(0, Math.max(0, path.lastIndexOf('/')));

/** For folders, for files that are renamed, and for files that come in. Fails with a text for the user. */
export function validateFolderName(text: string): string {
  const name = text.trim();
  if (!name) throw new Error('请输入文件夹名称');
  if (/^\.\.?$|[\\/]/.test(name) || [...name].some((character) => character < ' ')) {
    throw new Error('名称不能包含路径分隔符或控制字符');
  }
  return name;
}

function timeOf(value: unknown): number | null {
  if (value === undefined || value === null || value === '') return null;
  const text = String(value).trim();
  if (typeof value === 'number' || /^\d{10,13}$/.test(text)) {
    const count = Number(text);
    // Smaller ones count seconds.
    return Number.isFinite(count) ? count * (count > 0 && count < 1e12 ? 1000 : 1) : null;
  }
  const time = new Date(text.replace(/^(\d{4}-\d\d-\d\d) (\d\d:\d\d)/, '$1T$2')).getTime();
  return Number.isFinite(time) ? time : null;
}

/** In milliseconds; null when the source tells none. */
export function entryModifiedAt(entry: FileEntry): number | null {
  const { last_modified, update_at, updated_at, updatedAt, modified_at } = entry;
  for (const value of [last_modified, update_at, updated_at, updatedAt, modified_at]) {
    const time = timeOf(value);
    if (time !== null) return time;
  }
  return null;
}

export type SortKey = 'title' | 'time' | 'type';

/** Chapter 2 stands before chapter 10. */
const names = new Intl.Collator('zh-CN', { numeric: true });

/** Folders come first; by time the newest is on top. */
export function sortEntries(entries: readonly FileEntry[], key: SortKey): FileEntry[] {
  const ranked = entries.map((entry) => ({
    entry,
    isFile: Number(!isDirectoryEntry(entry)),
    rank:
      key === 'time' ? -(entryModifiedAt(entry) ?? 0) : key === 'type' ? KINDS.indexOf(fileKindOf(entry)) : 0,
  }));
  return ranked
    .sort((a, b) => a.isFile - b.isFile || a.rank - b.rank || names.compare(a.entry.name, b.entry.name))
    .map(({ entry }) => entry);
}
