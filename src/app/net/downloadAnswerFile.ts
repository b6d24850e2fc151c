import { rewritePelmoResourceUrl } from '~/app/base/records/dataHelpers';
import { fileExtension } from '~/app/base/records/fileKinds';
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

/** Saves a file that an answer names, through the host where it can. */
export async function downloadAnswerFile(url: string, name = ''): Promise<void> {
  if (!url) return;
  const fileName = name || downloadFileName(url);
  const source = rewritePelmoResourceUrl(resolveProjectFileUrl(url));
  if (fileExtension(url) === '.csv' && !hasHostMember('downOrvexFile')) {
    const text = await readTextFile(source, { failure: 'Download csv failed: ' });
    saveAs(new Blob([BYTE_ORDER_MARK, text], { type: 'text/csv;charset=utf-8;' }), fileName);
    return;
  }
  if (hasHostMember('downOrvexFile')) await checkFile(source);
  if (!downloadFile({ fileName, url: toAbsoluteUrl(source) })) throw new Error('The phone has not taken it');
}
