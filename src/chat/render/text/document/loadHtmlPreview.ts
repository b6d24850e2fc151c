import { rewritePelmoResourceUrl } from '~/app/base/records/dataHelpers';
import { fileKind, primaryFileUrl } from '~/app/base/records/fileKinds';
import { TRUSTED_HTML_HOSTS } from '~/app/base/settings';
import { resolveProjectFileUrl } from '~/app/net/projectFileUrl';
import { normalizeProjectFileUrl } from '~/app/net/safeFileUrls';
import { readTextFile } from '~/app/net/readFile';
import { embedPrivateFiles } from './embedPrivateFiles';
import { fitSlides } from './fitSlides';
import { isFileServicePath, rebaseHtml } from './rebaseHtml';

function isTrusted(address: string): boolean {
  try {
    const { protocol, host, origin, pathname } = new URL(address, window.location.href);
    const isOwnFile = origin === window.location.origin && isFileServicePath(pathname);
    return isOwnFile || (protocol === 'https:' && TRUSTED_HTML_HOSTS.includes(host));
  } catch {
    return false;
  }
}

/** Where an HTML file of an answer is fetched; "" unless it is one, from a place that we trust. */
export function htmlPreviewAddress(url: string, contextId = ''): string {
  const written = primaryFileUrl(url);
  const address = rewritePelmoResourceUrl(resolveProjectFileUrl(written, contextId));
  return fileKind(written) === 'html' && isTrusted(address) ? address : '';
}

/** Links within the document would leave it: they count from the file's folder now. */
function keepAnchorsInside(page: Document): void {
  page.querySelectorAll('a[href^="#"]').forEach((link) => {
    link.setAttribute('href', `about:srcdoc${link.getAttribute('href')}`);
  });
}

/**
 * Some hosts put their objects into every frame, also into one that is a stranger to the page. This runs before anything
 * of the document. A frame that the document opens itself has them again; only the host can close that.
 */
const WITHOUT_HOST = `for (const name of ['zlobject', '__orvexManagedDocument', 'webkit', 'dsBridge', '_dsbridge']) {
  try { delete window[name]; } catch {}
  try { if (window[name]) Object.defineProperty(window, name, { value: undefined }); } catch {}
}
document.currentScript.remove();`;

function takeHostAway(page: Document): void {
  const script = page.createElement('script');
  script.textContent = WITHOUT_HOST;
  page.head.prepend(script);
}

export interface HtmlPreview {
  /** For a frame of its own. */
  html: string;
  /** The document's pictures can't be found. */
  isFolderMissing: boolean;
}

/** Fetches a document and makes it ready for a frame. `sourceUrl` tells where it stood before it was shared. */
export async function loadHtmlPreview(
  address: string,
  sourceUrl: string,
  signal: AbortSignal,
): Promise<HtmlPreview> {
  const page = new DOMParser().parseFromString(await readTextFile(address, { signal }), 'text/html');
  const hasFolder = rebaseHtml(page, normalizeProjectFileUrl(sourceUrl) || address);
  await embedPrivateFiles(page, signal);
  keepAnchorsInside(page);
  fitSlides(page);
  takeHostAway(page);
  const type = page.doctype ? '<!DOCTYPE html>\n' : '';
  return { html: type + page.documentElement.outerHTML, isFolderMissing: !hasFolder };
}
