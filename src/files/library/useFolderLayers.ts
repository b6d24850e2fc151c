import { useCallback, useState } from 'react';
import type { FileEntry } from '../store/FileEntry';
import type { LibraryOperation } from './runLibraryOperation';

/** What lies over a folder's list; absent while it is closed. */
export interface FolderLayers {
  drawer?: boolean;
  operation?: LibraryOperation & { error?: string };
  /** The entry whose actions are offered. */
  entry?: FileEntry;
  preview?: FileEntry;
  create?: boolean;
  /** "extended" after a long press on its button. */
  menu?: 'plain' | 'extended';
}

/** In which order one step back closes them, by whatever gesture, key or button it comes. */
const ORDER = ['drawer', 'operation', 'entry', 'preview', 'create', 'menu'] as const;

export const uppermostOf = (layers: FolderLayers): keyof FolderLayers | undefined =>
  ORDER.find((name) => layers[name]);

export function useFolderLayers(initial: FolderLayers = {}) {
  const [layers, setLayers] = useState(initial);
  const open = useCallback(
    (layer: FolderLayers) =>
      setLayers((before) => ({ ...before, entry: undefined, menu: undefined, ...layer })),
    [],
  );
  const close = useCallback(
    (name: keyof FolderLayers) => setLayers((before) => ({ ...before, [name]: undefined })),
    [],
  );
  return { layers, open, close };
}
