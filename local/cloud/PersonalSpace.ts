/*
 * Keeps one person's files and folders in memory, as a flat map from full path to entry. The tree
 * exists only in the paths: the parent is what stands before the last slash, and the root is the
 * empty path. An entry with read is a file, one without it a folder. Adding, moving and removing
 * make all their checks before they touch the map, so a Refusal leaves the space as it was.
 */
import { randomUUID } from 'node:crypto';

export interface Content {
  type: string;
  body: string | Buffer;
}

export interface CloudEntry {
  path: string;
  fileId: string;
  /** Seconds. */
  updatedAt: number;
  /** Undefined for a folder. Made when somebody asks for it. */
  read?: () => Content;
}

const nameOf = (path: string) => path.slice(path.lastIndexOf('/') + 1);
/**
 * "a/b" gives "a", and "a" gives "", the root. Without the max, the -1 for a missing slash would
 * cut off the last character instead.
 */
const parentOf = (path: string) => path.slice(0, Math.max(0, path.lastIndexOf('/')));
/**
 * Refuses an empty name, "." and "..", backslashes and control characters.
 */
const isName = (name: string) =>
  !!name && !/^\.\.?$|\\/.test(name) && [...name].every((character) => character >= ' ');

/** A file stays as it was first read, though the market goes on. */
function once(read: () => Content): () => Content {
  let content: Content | undefined;
  return () => (content ??= read());
}

/** What a service refuses, with the status that it answers. */
export class Refusal extends Error {
  constructor(
    readonly status: number,
    message: string,
  ) {
    super(message);
  }
}

/** The files and folders of one person. */
export class PersonalSpace {
  private entries = new Map<string, CloudEntry>();

  constructor(seed: readonly Pick<CloudEntry, 'path' | 'updatedAt' | 'read'>[] = []) {
    // Seeds skip the checks of add, so a file may come before its folder. Their ids follow the
    // order of the list, beginning with "library-1".
    seed.forEach((entry, index) => {
      const read = entry.read && once(entry.read);
      this.entries.set(entry.path, { ...entry, read, fileId: `library-${index + 1}` });
    });
  }

  list(folder: string): CloudEntry[] {
    this.checkFolder(folder);
    return [...this.entries.values()].filter(({ path }) => parentOf(path) === folder);
  }

  /**
   * Folders have ids too, but are not found here.
   */
  findFile = (fileId: string): CloudEntry | undefined =>
    [...this.entries.values()].find((entry) => entry.fileId === fileId && entry.read);

  has = (path: string) => this.entries.has(path);

  add(path: string, read?: () => Content): CloudEntry {
    if (!isName(nameOf(path))) throw new Refusal(400, '名称无效');
    this.checkFolder(parentOf(path));
    if (this.has(path)) throw new Refusal(409, '同级已存在同名文件或文件夹');
    const entry = { path, read, fileId: randomUUID(), updatedAt: Math.floor(Date.now() / 1000) };
    this.entries.set(path, entry);
    return entry;
  }

  /** Folders take along all that lies below them. */
  move(path: string, target: string, isFolder: boolean): void {
    // Taken as an array beforehand, since the loop below changes the map.
    const moving = this.subtree(path, isFolder);
    if (!isName(nameOf(target))) throw new Refusal(400, '名称无效');
    // The added slash refuses "a" to "a/b" but lets "a" become "ab".
    if (target === path || target.startsWith(`${path}/`)) throw new Refusal(400, '不能移动到自身或子文件夹');
    this.checkFolder(parentOf(target));
    if (this.has(target)) throw new Refusal(409, '目标位置已存在同名文件或文件夹');
    for (const entry of moving) {
      this.entries.delete(entry.path);
      // Moving "a" to "b/c" turns "a/x" into "b/c/x". The copy keeps its fileId, so the id still
      // finds the file.
      this.entries.set(target + entry.path.slice(path.length), {
        ...entry,
        path: target + entry.path.slice(path.length),
      });
    }
  }

  remove(path: string, isFolder: boolean): void {
    for (const entry of this.subtree(path, isFolder)) this.entries.delete(entry.path);
  }

  private subtree(path: string, isFolder: boolean): CloudEntry[] {
    const entry = this.entries.get(path);
    // A path that exists but is of the other kind is refused like a missing one.
    if (!entry || !entry.read !== isFolder) throw new Refusal(404, '文件或文件夹不存在，请刷新');
    return [...this.entries.values()].filter((one) => one === entry || one.path.startsWith(`${path}/`));
  }

  private checkFolder(path: string): void {
    // The root has no entry of its own and passes.
    const entry = this.entries.get(path);
    if (path && (!entry || entry.read)) throw new Refusal(404, '目标文件夹不存在');
  }
}
