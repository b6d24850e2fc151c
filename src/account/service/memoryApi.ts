import { isRecord, listOf, recordOf, textOf } from '~/app/base/records/read';
import { assertWriteConfirmed } from '~/app/net/assertWriteConfirmed';
import { callService } from '~/app/net/callService';

/** One of the texts in which the assistant keeps what it knows of the user. */
export interface MemoryDocument {
  /** Within the user's own folder: "profile.md", "preferences/food.md". */
  path: string;
  /** "" when the service names none. */
  category: string;
  /** How it begins, as markdown. */
  abstract: string;
}

/** Folders are left out. */
export const listMemoryDocuments = (limit = 100): Promise<MemoryDocument[]> =>
  callService({
    url: '/api/memory/list',
    params: limit ? { limit } : {},
    read: (data) =>
      listOf(recordOf(data).records)
        .filter(isRecord)
        .filter(({ path, isDir }) => isDir !== true && textOf(path))
        .map(({ path, category, abstract }) => ({
          path: textOf(path),
          category: textOf(category),
          abstract: textOf(abstract),
        })),
  });

/** Its text, in markdown. */
export const getMemoryDocument = (path: string, signal?: AbortSignal): Promise<string> =>
  callService({ url: '/api/memory/detail', params: { path }, signal, read: textOf });

export const deleteMemoryDocument = (path: string): Promise<void> =>
  callService({
    url: '/api/memory/delete',
    method: 'POST',
    params: { path },
    read: (_data, reply) => void assertWriteConfirmed(reply),
  });
