import { rewritePelmoResourceUrl } from '~/app/base/records/dataHelpers';
import { canPreviewInline, fileExtension } from '~/app/base/records/fileKinds';
import { downloadFile } from '~/app/host/hostBridge';
import { saveAs } from '~/app/host/saveAs';
import { hasHostMember } from '~/app/host/zlobject';
import { resolveProjectFileUrl, toAbsoluteUrl } from './projectFileUrl';
import { checkFile, readTextFile } from './readFile';

/** Spreadsheets take a text file for UTF-8 only when it begins with this. */
const BYTE_ORDER_MARK = '\ufeff';

/** The name that a file's address gives it, without its folders and query. */
export function downloadFileName(url = '', fallback = 'ZoltOrvex'): string {
  const [path] = url.split('?', 1);
  let readable = path;
  try {
    readable = decodeURIComponent(path);
  } catch {
    // Stays as it is written.
  }
  return readable.split('/').pop() || fallback;
}

/** Disks count bytes, of which Chinese letters take three, and some phones write a mark of their own before the name. */
const MAX_NAME_BYTES = 200;

/**
 * The name to save a file by. Agents also give a sentence that describes it: without the ending no program would open it,
 * and phones can't write a name of that length.
 */
export function nameToSave(name: string, url: string): string {
  const ending = [name, url].map(fileExtension).find(canPreviewInline) ?? '';
  const stem = name.toLowerCase().endsWith(ending) ? name.slice(0, name.length - ending.length) : name;
  const bytes = new TextEncoder().encode(stem).subarray(0, MAX_NAME_BYTES);
  // As a stream, a letter that was cut in two is left out.
  return new TextDecoder().decode(bytes, { stream: true }) + ending;
}

/** For browsers: saves a text file whose columns spreadsheets are to show. */
export async function saveTable(url: string, fileName: string, failure?: string): Promise<void> {
  const text = await readTextFile(url, { failure });
  saveAs(new Blob([BYTE_ORDER_MARK, text], { type: 'text/csv;charset=utf-8;' }), fileName);
}

/** Saves a file that an answer names, through the host where it can. */
export async function downloadAnswerFile(url: string, name = ''): Promise<void> {
  if (!url) return;
  const fileName = nameToSave(name || downloadFileName(url), url);
  const source = rewritePelmoResourceUrl(resolveProjectFileUrl(url));
  if (fileExtension(url) === '.csv' && !hasHostMember('downOrvexFile')) {
    await saveTable(source, fileName, 'Download csv failed: ');
    return;
  }
  if (hasHostMember('downOrvexFile')) await checkFile(source);
  if (!downloadFile({ fileName, url: toAbsoluteUrl(source) })) throw new Error('The phone has not taken it');
}
