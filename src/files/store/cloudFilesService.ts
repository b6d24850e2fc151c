import { recordOf } from '~/app/base/records/read';
import { readFile } from '~/app/net/readFile';
import { sendWithProgress } from '~/app/net/sendWithProgress';
import { sessionHeadersFor } from '~/app/net/sessionHeadersFor';
import { withSessionRetry } from '~/app/net/sessionRecovery';
import { cloudRefusal, cloudRequest, parseReply } from './cloudRequest';
import { cloudFilePath, createCloudFilesApi } from './createCloudFilesApi';
import { type FileEntry, isDirectoryEntry } from './FileEntry';

const api = createCloudFilesApi(cloudRequest);

export const listCloudEntries = (path = ''): Promise<FileEntry[]> => api.tree(path);

export async function createCloudFolder(path: string, name: string): Promise<void> {
  const { data } = recordOf(await api.createDirectory(path, name));
  const folder = recordOf(data);
  if (folder.created === false) throw new Error('同级已存在同名文件夹');
  if (!folder.path) throw new Error('创建失败，请重试');
}

export async function deleteCloudEntry(entry: FileEntry): Promise<void> {
  await (isDirectoryEntry(entry) ? api.deleteDirectory(entry.path) : api.deleteFile(entry.path));
}

export async function moveCloudEntry(entry: FileEntry, newPath: string): Promise<void> {
  await (isDirectoryEntry(entry) ? api.moveDirectory : api.moveFile)(entry.path, newPath);
}

interface UploadOptions {
  signal: AbortSignal;
  onProgress: (percent: number) => void;
}

/** Resolves when the service holds the file; it refuses a name that is taken. */
export async function uploadCloudEntry(
  folder: string,
  file: File,
  { signal, onProgress }: UploadOptions,
): Promise<void> {
  const query = new URLSearchParams({ path: folder, name: file.name });
  const url = `/aggregation/api/trellin/repos/personal-space/files/upload?${query}`;
  await withSessionRetry(
    async () => {
      const headers = {
        ...sessionHeadersFor(url),
        'Content-Type': file.type || 'application/octet-stream',
      };
      const answer = await sendWithProgress({ url, headers, body: file, signal, onPercent: onProgress });
      const reply = recordOf(parseReply(answer.text));
      const code = Number(reply.code ?? 200);
      if (answer.status >= 200 && answer.status < 300 && [0, 200].includes(code)) return;
      throw cloudRefusal(reply, answer.status === 200 ? code : answer.status);
    },
    // A file that has come already is refused the second time, not doubled.
    { source: 'uploadCloudEntry', maxRetries: 1 },
  );
}

export async function downloadCloudEntry(
  { file_id: fileId, name }: FileEntry,
  signal?: AbortSignal,
): Promise<Blob> {
  if (!fileId) throw new Error('文件不存在，请刷新');
  return readFile(cloudFilePath(fileId, name), { signal, failure: '文件读取失败 ' });
}
