import { isRecord } from '~/app/base/records/read';
import { readJson } from '../readJson';

/** Kinds of documents that readers can open. */
const SHOWN_DOC_TYPES = new Set<unknown>([1, 2, 3, 4, 5, 12]);

function filterDocuments(item: unknown): unknown[] {
  if (!isRecord(item) || item.type !== 'rag') return [item];
  const result = readJson(item.result);
  const files = isRecord(result) ? readJson(result.files_content) : undefined;
  if (!isRecord(result) || !Array.isArray(files)) return [];
  const kept = files.filter((file: unknown) => isRecord(file) && SHOWN_DOC_TYPES.has(file.doc_type));
  if (kept.length === 0) return [];
  // Who reads the result next expects the form in which the tool wrote it.
  const filtered =
    typeof item.result === 'string'
      ? JSON.stringify({ ...result, files_content: JSON.stringify(kept) })
      : { ...result, files_content: kept };
  return [{ ...item, result: filtered }];
}

/** A search result without the documents that nobody can open, and without searches that found only such. */
export const filterRagResult = (result: unknown): unknown =>
  Array.isArray(result) ? result.flatMap(filterDocuments) : result;
