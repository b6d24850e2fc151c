import { type FileEntry, parentPathOf } from '../store/FileEntry';
import type { LibrarySource } from './libraryOf';

/** What the address says: which folder is shown, and how the user came there. */
export interface LibraryPlace {
  source: LibrarySource;
  path: string;
  title: string;
  /** There is somewhere to go back to. */
  hasBack: boolean;
  /** Opened by the library itself as a page of the host's. */
  nativeEntry: 'folder' | 'preview' | null;
  /** The folder at which that page was opened. */
  nativePath: string;
  /** The file that a page of its own shows. */
  preview: string;
  /** From the shortcut of the application's menu. */
  isShortcut: boolean;
  /** The first page of a tab: there is no way out of it. */
  isTab: boolean;
}

const lastNameOf = (path: string) => path.slice(path.lastIndexOf('/') + 1);

export function readPlace(query: URLSearchParams): LibraryPlace {
  const path = query.get('path') ?? '';
  const entry = query.get('orvexFilesNativeEntry');
  const isShortcut = query.get('orvexMenuShortcut') === '1';
  const given = path && query.get('folderTitlePath') === path && query.get('folderTitle');
  return {
    source: query.get('source') === 'local' ? 'local' : 'cloud',
    path,
    title: given || lastNameOf(path) || '资料库',
    hasBack: !!path || isShortcut || !!entry,
    nativeEntry: entry === 'preview' ? 'preview' : entry ? 'folder' : null,
    nativePath: query.get('orvexFilesNativePath') ?? '',
    preview: query.get('orvexFilesPreview') ?? '',
    isShortcut,
    isTab: query.get('orvexFilesEntry') === 'tab',
  };
}

function changed(query: URLSearchParams, remove: string, values: Record<string, string>): URLSearchParams {
  const next = new URLSearchParams(query);
  for (const name of remove.split(' ')) next.delete(name);
  for (const [name, value] of Object.entries(values)) next.set(name, value);
  return next;
}

export interface FolderChoice {
  source: LibrarySource;
  path: string;
  name?: string;
}

/** Shows a folder in place of the present one. */
export const folderQuery = (query: URLSearchParams, { source, path, name }: FolderChoice): URLSearchParams =>
  changed(query, 'folders folder', {
    source,
    path,
    folderTitle: name || lastNameOf(path) || '文件夹',
    folderTitlePath: path,
  });

/** The same folder as a page of its own. */
export const nativeFolderQuery = (query: URLSearchParams, folder: FolderChoice): URLSearchParams =>
  changed(folderQuery(query, folder), 'orvexFilesEntry orvexMenuShortcut', {
    orvexFilesNativeEntry: 'list',
    orvexFilesNativePath: folder.path,
  });

export const previewQuery = (
  query: URLSearchParams,
  { source, path }: LibraryPlace,
  entry: FileEntry,
): URLSearchParams =>
  changed(query, 'folders orvexMenuShortcut orvexFilesEntry', {
    source,
    path,
    orvexFilesNativeEntry: 'preview',
    orvexFilesPreview: entry.id || entry.path,
  });

type BackStep = 'close-page' | 'parent' | 'host' | 'router' | 'stay';

/** Where a step back leads when nothing lies over the page. */
export function backStepOf({ path, nativeEntry, nativePath, isShortcut, isTab }: LibraryPlace): BackStep {
  if (nativeEntry === 'preview') return 'close-page';
  if (nativeEntry && path === nativePath) return 'close-page';
  if (path) return 'parent';
  if (isShortcut) return 'host';
  return isTab ? 'stay' : 'router';
}

export const parentFolder = ({ source, path }: LibraryPlace): FolderChoice => ({
  source,
  path: parentPathOf(path),
});
