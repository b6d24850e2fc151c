import { parseUrl } from '~/app/base/links/parseUrl';
import { FILE_ORIGINS, PRODUCT_ORIGIN } from '~/app/base/settings';

/** Whether an origin is our own: only there do files count as ours, and only there may a request show the session. */
export const isAllowedFileOrigin = (origin: string): boolean =>
  /^https?:/.test(origin) && [window.location.origin, PRODUCT_ORIGIN, ...FILE_ORIGINS].includes(origin);

/** The same for an address as it stands in the page. */
export const isOwnAddress = (address: string): boolean =>
  isAllowedFileOrigin(parseUrl(address, window.location.href)?.origin ?? '');

/**
 * Where an address stands on the page's own origin, whatever host it names. A path that began with two slashes would name
 * a host again.
 */
export const pathOnOwnOrigin = ({ pathname, search }: URL): string =>
  `/${pathname.replace(/^[\\/]+/, '')}${search}`;

/** Some servers decode a path more than once; what may come out on the way must be harmless, too. */
const MAX_DECODINGS = 3;

function isSafePathSegment(segment: string): boolean {
  let text = segment;
  for (let round = 0; ; round += 1) {
    if (!text || /^\.{1,2}$|[\\/\p{Cc}]/u.test(text)) return false;
    if (round === MAX_DECODINGS) return true;
    try {
      const decoded = decodeURIComponent(text);
      if (decoded === text) return true;
      text = decoded;
    } catch {
      return true;
    }
  }
}

/** The id itself; "" for one that could mean something else within an address. */
export const safeContextId = (id: string): string =>
  /^[\w.-]+$/.test(id) && isSafePathSegment(id) ? id : '';

/** The address on one of our origins, without credentials; null for any other. */
function ownUrl(value: string, base?: string): URL | null {
  const url = parseUrl(value, base);
  return url && isAllowedFileOrigin(url.origin) && !url.username && !url.password ? url : null;
}

const PROJECT_FILE = /^https?:\/\/[^/]+\/trellin\/estuary\/([^/]+)\/project\/(.+)$/i;

/** The address of a file in a conversation's project, without query and fragment; "" unless it is ours and harmless. */
export function normalizeProjectFileUrl(value: unknown): string {
  const address = typeof value === 'string' ? value.split(/[?#]/, 1)[0] : '';
  // Read as written: the platform's parser resolves the dots that are refused here.
  const [, contextId, path] = PROJECT_FILE.exec(address) ?? [];
  if (!contextId || !safeContextId(contextId) || !path.split('/').every(isSafePathSegment)) return '';
  return ownUrl(address)?.href ?? '';
}

interface ParsedSharedFileUrl {
  fileId: string;
  fileName: string;
  origin: string;
}

/** Reads the address of a shared file; null unless it is ours and harmless. */
export function parseSharedFileUrl(value: unknown): ParsedSharedFileUrl | null {
  const url = typeof value === 'string' ? ownUrl(value, window.location.href) : null;
  const [, id, name] = /^\/trellin\/files\/([^/]+)\/([^/]+)$/.exec(url?.pathname ?? '') ?? [];
  if (!url || !id || !isSafePathSegment(id) || !isSafePathSegment(name)) return null;
  try {
    return { fileId: decodeURIComponent(id), fileName: decodeURIComponent(name), origin: url.origin };
  } catch {
    return null;
  }
}

/** Where a shared file would stand in the project of a conversation: its links begin there. "" without such a place. */
export function sharedFileProjectUrl({ url, contextId }: { url: string; contextId: string }): string {
  const file = parseSharedFileUrl(url);
  const place = safeContextId(contextId);
  if (!file || !place) return '';
  const path = `/trellin/estuary/${place}/project/${encodeURIComponent(file.fileName)}`;
  return normalizeProjectFileUrl(file.origin + path);
}
