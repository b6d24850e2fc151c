import { parseUrl } from '~/app/base/links/parseUrl';
import { rewritePelmoResourceUrl } from '~/app/base/records/dataHelpers';
import { fileKind, primaryFileUrl } from '~/app/base/records/fileKinds';
import { TRUSTED_HTML_HOSTS } from '~/app/base/settings';
import { isHostInFrames } from '~/app/host/isHostInFrames';
import { resolveProjectFileUrl } from '~/app/net/projectFileUrl';
import { normalizeProjectFileUrl } from '~/app/net/safeFileUrls';
import { readTextFile } from '~/app/net/readFile';
import { frameHtml, parseHtml } from '~/ui/html/frameHtml';
import { prepareHeld } from '~/ui/html/HeldFrame';
import { embedPrivateFiles } from './embedPrivateFiles';
import { fitSlides } from './fitSlides';
import { isFileServicePath, rebaseHtml } from './rebaseHtml';

function isTrusted(address: string): boolean {
  const url = parseUrl(address, window.location.href);
  if (!url) return false;
  const isOwnFile = url.origin === window.location.origin && isFileServicePath(url.pathname);
  return isOwnFile || (url.protocol === 'https:' && TRUSTED_HTML_HOSTS.includes(url.host));
}

/** Where an HTML file of an answer is fetched; "" unless it is one, from a place that we trust. */
export function htmlPreviewAddress(url: string, contextId = ''): string {
  const written = primaryFileUrl(url);
  const address = rewritePelmoResourceUrl(resolveProjectFileUrl(written, contextId));
  return fileKind(written) === 'html' && isTrusted(address) ? address : '';
}

export interface HtmlPreview {
  /** For a frame of its own. */
  html: string;
  /** The document's pictures can't be found. */
  isFolderMissing: boolean;
  /** Its scripts can reach the phone. */
  isHostNear: boolean;
}

/** Fetches a document and makes it ready for a frame. `sourceUrl` tells where it stood before it was shared. */
export async function loadHtmlPreview(
  address: string,
  sourceUrl: string,
  signal: AbortSignal,
): Promise<HtmlPreview> {
  const page = parseHtml(await readTextFile(address, { signal }));
  const hasFolder = rebaseHtml(page, normalizeProjectFileUrl(sourceUrl) || address);
  await embedPrivateFiles(page, signal);
  fitSlides(page);
  const isHostNear = await isHostInFrames();
  if (isHostNear) prepareHeld(page);
  return { html: frameHtml(page), isFolderMissing: !hasFolder, isHostNear };
}
