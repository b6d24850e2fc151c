import { isOwnAddress } from '~/app/net/safeFileUrls';

const FILE_SECRET = 'trellin-file-secret';

/** Only what a document shows or runs. As data its scripts can read it, so tables and texts stay out. */
const TYPES: Record<string, string> = {
  png: 'image/png',
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
  gif: 'image/gif',
  webp: 'image/webp',
  svg: 'image/svg+xml',
  css: 'text/css',
  js: 'text/javascript',
};

const LOADED = [
  'img[src]',
  'source[src]',
  'script[src]',
  'link[rel~=stylesheet][href]',
  'video[poster]',
].join();

/** Without cookies and session: a document gets no more than the secret opens. */
async function readAsData(url: URL, signal: AbortSignal): Promise<string | null> {
  const type = TYPES[/\.(\w+)$/.exec(url.pathname)?.[1].toLowerCase() ?? ''];
  if (!type) return null;
  const response = await fetch(url.href, { credentials: 'omit', signal });
  if (!response.ok) return null;
  const bytes = new Uint8Array(await response.arrayBuffer());
  return `data:${type};base64,${btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''))}`;
}

/**
 * The page's file secret opens private files to whoever holds it, and a document's scripts can read every address in it.
 * So the files that need the secret are fetched here and put into the document as data.
 */
export async function embedPrivateFiles(page: Document, signal: AbortSignal): Promise<void> {
  const embed = async (element: Element, name: string) => {
    const address = element.getAttribute(name);
    if (!address?.includes(FILE_SECRET) || !isOwnAddress(address)) return;
    const url = new URL(address, window.location.href);
    const data = element.matches(LOADED) ? await readAsData(url, signal).catch(() => null) : null;
    url.searchParams.delete(FILE_SECRET);
    element.setAttribute(name, data ?? url.href);
  };
  const elements = [...page.querySelectorAll('[src], [href], [poster]')];
  await Promise.all(
    elements.flatMap((element) => ['src', 'href', 'poster'].map((name) => embed(element, name))),
  );
}
