import { decodeText } from '~/app/base/text/decodeText';
import { readWorkbook } from '../documents/readWorkbook';
import type { WorkbookSheet } from '../documents/WorkbookSheet';
import { downloadCloudEntry } from '../store/cloudFilesService';
import { entryExtension, type FileEntry, fileKindOf } from '../store/FileEntry';
import { readBlobAs } from '../store/readBlobAs';

/** What the dialog shows of a file; the file itself stays at hand for a download. */
export type Preview = { file: Blob } & (
  | { kind: 'text' | 'markdown'; text: string; isCut: boolean }
  | { kind: 'html'; html: string }
  | { kind: 'workbook'; sheets: WorkbookSheet[] }
  | { kind: 'word' | 'pdf' | 'image' | 'other' }
);

const MAX_TEXT_BYTES = 1_048_576;

async function readFileOf(entry: FileEntry, source: string, signal: AbortSignal): Promise<Blob> {
  const file: unknown = source === 'local' ? entry.blob : await downloadCloudEntry(entry, signal);
  if (!(file instanceof Blob)) throw new Error('本地文件不可用');
  return file;
}

export async function readPreview(entry: FileEntry, source: string, signal: AbortSignal): Promise<Preview> {
  const file = await readFileOf(entry, source, signal);
  if (fileKindOf(entry).key === 'image') return { file, kind: 'image' };
  const extension = entryExtension(entry.name);
  switch (extension) {
    case 'txt':
    case 'json':
    case 'js':
    case 'log':
    case 'md':
    case 'markdown': {
      const isCut = file.size > MAX_TEXT_BYTES;
      const text = decodeText(await readBlobAs(file.slice(0, MAX_TEXT_BYTES), 'arrayBuffer'), isCut);
      return { file, kind: extension.startsWith('m') ? 'markdown' : 'text', text, isCut };
    }
    case 'html':
    case 'htm':
      return { file, kind: 'html', html: await readBlobAs(file) };
    case 'xlsx':
    case 'xls':
    case 'xlsm':
    case 'csv':
      return { file, kind: 'workbook', sheets: await readWorkbook(file, extension === 'csv', signal) };
    case 'docx':
      return { file, kind: 'word' };
    case 'pdf':
      return { file, kind: 'pdf' };
    default:
      return { file, kind: 'other' };
  }
}
