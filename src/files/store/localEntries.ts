import { type DBSchema, type IDBPDatabase, type IDBPObjectStore, openDB } from 'idb';
import { type FileEntry, joinEntryPath, parentPathOf, validateFolderName } from './FileEntry';

/** A file or folder as this device keeps it. */
interface LocalEntry extends FileEntry {
  /** Whoever was signed in when it came; see `filesOwnerId`. */
  owner: string;
  parent: string;
  last_modified: string;
}

interface Library extends DBSchema {
  entries: { key: string; value: LocalEntry };
}

type Mode = 'readonly' | 'readwrite';
type Entries<M extends Mode> = IDBPObjectStore<Library, ['entries'], 'entries', M>;

const MAX_BYTES = 31_457_280;

/** The owner comes first, so that one range of keys holds all that is theirs. */
const localEntryKey = (owner: string, path: string): string => JSON.stringify([owner, path]);

function keysOf(owner: string): IDBKeyRange {
  const start = localEntryKey(owner, '').slice(0, -2);
  return IDBKeyRange.bound(start, `${start}\uffff`);
}

function openLibrary(): Promise<IDBPDatabase<Library>> {
  return new Promise((resolve, reject) => {
    let isRefused = false;
    const refuse = (text: string) => {
      isRefused = true;
      reject(new Error(text));
    };
    try {
      openDB<Library>('orvex-mobile-files-v1', 1, {
        upgrade: (database) => void database.createObjectStore('entries', { keyPath: 'id' }),
        blocked: () => refuse('请关闭其他文件页面后重试'),
      }).then(
        (database) => (isRefused ? database.close() : resolve(database)),
        () => refuse('无法打开本地资料库'),
      );
    } catch {
      // Some web views have no database, and some forbid to look at it.
      refuse('当前环境不支持本地文件存储');
    }
  });
}

/**
 * Does all of the work or nothing. The work may wait for requests of its store only: at any other wait the transaction
 * ends. What it throws itself is for the user.
 */
async function runEntriesTransaction<M extends Mode, Result>(
  mode: M,
  work: (entries: Entries<M>) => Promise<Result>,
): Promise<Result> {
  const database = await openLibrary();
  try {
    const transaction = database.transaction('entries', mode);
    const done = transaction.done.then(
      () => undefined,
      (failure: unknown) => ({ failure }),
    );
    try {
      const result = await work(transaction.store);
      const failed = await done;
      if (failed) throw failed.failure;
      return result;
    } catch (failure) {
      try {
        transaction.abort();
      } catch {
        // It has ended already.
      }
      await done;
      if (failure instanceof Error && !(failure instanceof DOMException)) throw failure;
      throw new Error('本地存储失败，请检查可用空间', { cause: failure });
    }
  } finally {
    database.close();
  }
}

async function checkFolder(entries: Entries<'readwrite'>, owner: string, path: string): Promise<void> {
  const folder = path ? await entries.get(localEntryKey(owner, path)) : undefined;
  if (path && folder?.type !== 'directory') throw new Error('目标文件夹不存在');
}

const newEntry = (owner: string, parent: string, name: string) => {
  const path = joinEntryPath(parent, name);
  return {
    id: localEntryKey(owner, path),
    owner,
    parent,
    path,
    name,
    last_modified: new Date().toISOString(),
  };
};

/** What lies directly in a folder. */
export function listLocalEntries(owner: string, path = ''): Promise<FileEntry[]> {
  return runEntriesTransaction('readonly', async (store) => {
    const entries = await store.getAll(keysOf(owner));
    const counts = new Map<string, number>();
    for (const { parent } of entries) counts.set(parent, (counts.get(parent) ?? 0) + 1);
    return entries
      .filter(({ parent }) => parent === path)
      .map((entry) =>
        entry.type === 'directory' ? { ...entry, item_count: counts.get(entry.path) ?? 0 } : entry,
      );
  });
}

export async function createLocalFolder(owner: string, parent: string, name: string): Promise<FileEntry> {
  const folder: LocalEntry = { ...newEntry(owner, parent, validateFolderName(name)), type: 'directory' };
  return runEntriesTransaction('readwrite', async (store) => {
    await checkFolder(store, owner, parent);
    if (await store.getKey(folder.id)) throw new Error('同级已存在同名文件或文件夹');
    await store.add(folder);
    return folder;
  });
}

/** Keeps all of the files or none, and tells how many. */
export async function importLocalFiles(
  owner: string,
  parent: string,
  files: readonly File[],
): Promise<number> {
  const names = new Set<string>();
  for (const { name, size } of files) {
    validateFolderName(name);
    if (size > MAX_BYTES) throw new Error(`${name} 超过 30 MB，无法导入`);
    if (names.has(name)) throw new Error(`重复文件：${name}`);
    names.add(name);
  }
  return runEntriesTransaction('readwrite', async (store) => {
    await checkFolder(store, owner, parent);
    for (const file of files) {
      const entry = newEntry(owner, parent, file.name);
      if (await store.getKey(entry.id)) throw new Error(`同级已存在：${file.name}`);
      await store.add({ ...entry, type: 'file', size: file.size, blob: file });
    }
    return files.length;
  });
}

/** Moves to a new place or gives a new name; a folder takes along all that lies below it. */
export async function moveLocalEntry(owner: string, entry: FileEntry, newPath: string): Promise<FileEntry> {
  const parent = parentPathOf(newPath);
  const name = validateFolderName(newPath.slice(newPath.lastIndexOf('/') + 1));
  const path = joinEntryPath(parent, name);
  if (!entry.path || path === entry.path) throw new Error('请选择其他位置或名称');
  const below = `${entry.path}/`;
  if (entry.type === 'directory' && path.startsWith(below)) throw new Error('不能移动到自身或子文件夹');

  return runEntriesTransaction('readwrite', async (store) => {
    const entries = await store.getAll(keysOf(owner));
    const moved = entries.find((one) => one.path === entry.path);
    if (!moved) throw new Error('文件或文件夹不存在，请刷新');
    await checkFolder(store, owner, parent);
    const isFolder = moved.type === 'directory';
    const moving = entries.filter((one) => one === moved || (isFolder && one.path.startsWith(below)));
    const remaining = new Set(entries.filter((one) => !moving.includes(one)).map((one) => one.path));
    const result: LocalEntry = { ...moved, ...newEntry(owner, parent, name) };
    const targets = moving.map((one): LocalEntry => {
      if (one === moved) return result;
      const place = path + one.path.slice(entry.path.length);
      return { ...one, id: localEntryKey(owner, place), path: place, parent: parentPathOf(place) };
    });
    if (targets.some((one) => remaining.has(one.path))) throw new Error('目标位置已存在同名文件或文件夹');
    await Promise.all(moving.map(({ id }) => store.delete(id)));
    await Promise.all(targets.map((target) => store.add(target)));
    return result;
  });
}

/** False when it was gone already. */
export function deleteLocalEntry(owner: string, { path }: FileEntry): Promise<boolean> {
  return runEntriesTransaction('readwrite', async (store) => {
    const entry = await store.get(localEntryKey(owner, path));
    if (!entry) return false;
    await store.delete(entry.id);
    if (entry.type === 'directory') {
      const below = localEntryKey(owner, `${path}/`).slice(0, -2);
      await store.delete(IDBKeyRange.bound(below, `${below}\uffff`));
    }
    return true;
  });
}
