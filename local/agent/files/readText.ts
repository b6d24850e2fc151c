import { isUtf8 } from 'node:buffer';
import { fileURLToPath } from 'node:url';
import { CFB, read, utils } from '@e965/xlsx';

/** Trading desks write GB18030, and Excel's "Unicode text" is UTF-16. */
function decoded(bytes: Buffer): string {
  const isUtf16 = bytes[0] === 0xff && bytes[1] === 0xfe;
  return new TextDecoder(isUtf16 ? 'utf-16le' : isUtf8(bytes) ? 'utf-8' : 'gb18030').decode(bytes);
}

/** What a person would read in a file; undefined for what has no text, as pictures. */
export async function readText(name: string, bytes: Buffer): Promise<string | undefined> {
  const extension = /\.(\w+)$/.exec(name)?.[1].toLowerCase() ?? '';
  if (['txt', 'md', 'markdown', 'json', 'log', 'csv'].includes(extension)) return decoded(bytes);
  if (['html', 'htm'].includes(extension)) return withoutMarkup(decoded(bytes));
  if (['xlsx', 'xls'].includes(extension)) {
    const { SheetNames, Sheets } = read(bytes, { type: 'buffer' });
    return SheetNames.map((sheet) => utils.sheet_to_csv(Sheets[sheet])).join('\n');
  }
  if (extension === 'docx') {
    const { content } = CFB.find(CFB.read(bytes, { type: 'buffer' }), 'document.xml') as {
      content: Uint8Array;
    };
    return withoutMarkup(Buffer.from(content).toString());
  }
  return extension === 'pdf' ? readPdf(bytes) : undefined;
}

const ENTITIES: Record<string, string> = { lt: '<', gt: '>', amp: '&', quot: '"', nbsp: ' ' };

const withoutMarkup = (markup: string): string =>
  markup
    .replace(/<(style|script)\b[^]*?<\/\1>/gi, '')
    .replace(/<\/(w:p|p|h\d|li|tr|div)>/gi, '\n')
    .replace(/<[^>]+>/g, '')
    .replace(/&(\w+);/g, (whole, name: string) => ENTITIES[name] ?? whole);

async function readPdf(bytes: Buffer): Promise<string> {
  const { getDocument } = await import('pdfjs-dist/legacy/build/pdf.mjs');
  // Chinese letters have their codes in tables beside the reader.
  const cMapUrl = fileURLToPath(new URL('cmaps/', import.meta.resolve('pdfjs-dist/package.json')));
  const pdf = await getDocument({ data: new Uint8Array(bytes), cMapUrl, verbosity: 0 }).promise;
  const pages: string[] = [];
  for (let number = 1; number <= Math.min(pdf.numPages, 50); number++) {
    const { items } = await (await pdf.getPage(number)).getTextContent();
    pages.push(items.map((item) => ('str' in item ? item.str + (item.hasEOL ? '\n' : '') : '')).join(''));
  }
  await pdf.destroy();
  return pages.join('\n');
}
