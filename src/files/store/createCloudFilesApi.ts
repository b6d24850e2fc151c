import { listOf, recordOf, recordsOf, textOf } from '~/app/base/records/read';
import type { FileEntry } from './FileEntry';

interface CloudRequestOptions {
  /** Values that are undefined are left out. */
  query?: Record<string, string | number | undefined>;
  /** Sent as JSON. */
  body?: object;
  /** The path stands on the page's own origin; all others are behind the gateway. */
  direct?: boolean;
  /** Sent once more when its session had expired: doing it twice does no harm. */
  repeats?: boolean;
}

/** Resolves with the reply; an empty one with undefined. Rejects with an error whose message can be shown. */
export type CloudRequester = (
  method: 'GET' | 'POST',
  path: string,
  options?: CloudRequestOptions,
) => Promise<unknown>;

const PERSONAL_SPACE = 'personal-space';
const BASE = `/trellin/repos/${PERSONAL_SPACE}`;

/** The time of a change comes in one of several fields, and each stays as it came. */
const readEntry = (item: object): FileEntry => {
  const { path, name, type, file_id: fileId, ...rest } = recordOf(item);
  const place = textOf(path);
  return {
    ...rest,
    id: place,
    path: place,
    name: textOf(name) || place.slice(place.lastIndexOf('/') + 1),
    type: textOf(type),
    ...(textOf(fileId) && { file_id: textOf(fileId) }),
  };
};

/** Neither absolute nor leading out of its repository. */
const isInnerPath = (path: string): boolean =>
  path.split(/[\\/]/).every((part) => !['', '.', '..'].includes(part));

/** The client of the personal space. It keeps nothing between its calls. */
export function createCloudFilesApi(request: CloudRequester) {
  const change = (operation: string) => (path: string) =>
    request('POST', `${BASE}/${operation}`, { body: { path }, repeats: true });
  const move = (operation: string) => (path: string, toPath: string) =>
    request('POST', `${BASE}/${operation}`, { body: { path, to_path: toPath }, repeats: true });
  const clone = (source: [repoId: string, path: string], target: [repoId: string, path: string]) => {
    const [from, to] = [source, target].map(([repoId, path]) => ({ type: 'path', repo_id: repoId, path }));
    return request('POST', '/trellin/pan/files/clone', { body: { source: from, target: to } });
  };
  const share = (file: object) => request('POST', '/trellin/pan/files/share', { body: { files: [file] } });

  return {
    /** All that lies directly in a folder, or a rejection: never a part of it. */
    async tree(path = ''): Promise<FileEntry[]> {
      const entries = new Map<string, FileEntry>();
      const seen = new Set<string>();
      let cursor: string | undefined;
      for (;;) {
        const reply = recordOf(await request('GET', `${BASE}/tree`, { query: { path, cursor } }));
        const { items } = recordOf(reply.data);
        if (!Array.isArray(items)) throw new Error('文件夹数据异常，请重试');
        for (const entry of recordsOf(items).map(readEntry)) entries.set(entry.path, entry);
        const { has_more: hasMore, next_cursor: next } = recordOf(reply.pagination);
        if (hasMore !== true) return [...entries.values()];
        cursor = textOf(next);
        if (!cursor || seen.has(cursor)) throw new Error('文件列表未完整加载，请重试');
        seen.add(cursor);
      }
    },
    async recentFiles(): Promise<unknown[]> {
      const query = { page: 1, page_size: 10, sort_by: 'update_at', sort_order: 'desc' };
      const reply = await request('GET', '/trellin/files', {
        direct: true,
        query: { repo_id: PERSONAL_SPACE, ...query },
      });
      return listOf(recordOf(reply).data);
    },
    /** The reply's `data` tells in `created` whether the name was free, and in `path` where the folder is. */
    createDirectory: (path: string, name: string) =>
      request('POST', `${BASE}/directories/create`, { body: { path, name }, repeats: true }),
    moveDirectory: move('directories/move'),
    deleteDirectory: change('directories/delete'),
    moveFile: move('files/move'),
    deleteFile: change('files/delete'),
    /** Copies a file of a project into the personal space. */
    cloneProjectFile: (repoId: string, path: string, targetPath: string) =>
      clone([repoId, path], [PERSONAL_SPACE, targetPath]),
    /** The other way round. */
    async copyLibraryFileToProject(repoId: string, path: string, targetPath: string): Promise<unknown> {
      if (!repoId || ![path, targetPath].every(isInnerPath)) throw new Error('文件路径无效');
      return clone([PERSONAL_SPACE, path], [repoId, targetPath]);
    },
    /** Makes a file of a project public; the reply names the shared copy. */
    shareProjectFile: (repoId: string, path: string, url: string) =>
      share({ type: 'path', repo_id: repoId, path, url }),
    shareCloudFile: (fileId: string) => share({ type: 'file_id', file_id: fileId }),
  };
}

/** Where the file service hands out a file of the personal space. */
export const cloudFilePath = (fileId: string, name: string): string =>
  `/trellin/files/${encodeURIComponent(fileId)}/${encodeURIComponent(name)}`;

/** The name itself when it is free in its folder, else with the first free number. */
export function uniqueEntryName(name: string, taken: ReadonlySet<string>): string {
  if (!taken.has(name)) return name;
  const dot = name.lastIndexOf('.');
  const [base, extension] = dot > 0 ? [name.slice(0, dot), name.slice(dot)] : [name, ''];
  const [, stem = base, number = '0'] = /^(.*)\((\d+)\)$/s.exec(base) ?? [];
  for (let count = Number(number) + 1; ; count += 1) {
    const numbered = `${stem}(${count})${extension}`;
    if (!taken.has(numbered)) return numbered;
  }
}
