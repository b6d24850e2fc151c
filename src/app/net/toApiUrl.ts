import { parseUrl } from '~/app/base/links/parseUrl';
/** What no path may hold that is moved: blanks, control characters and backslashes. */
const UNSAFE = /[\s\p{Cc}\\]/u;
const ABSOLUTE = /^((?:https?:)?\/\/)([^/?#]+)([^?#]*)(.*)$/is;

/** A path that a server could read in two ways stays where it is. */
function isPlainPath(path: string): boolean {
  if (UNSAFE.test(path) || /%(?![0-9a-f]{2})|%2f|%5c/i.test(path)) return false;
  return !path.split('/').some((segment) => /^\.{1,2}$/.test(segment.replace(/%2e/gi, '.')));
}

function isOwnOrigin(address: string): boolean {
  const { origin } = window.location;
  return /^https?:/.test(origin) && parseUrl(address, origin)?.origin === origin;
}

function splitAddress(url: string): { prefix: string; path: string; tail: string } | null {
  if (/^\/(?!\/)/.test(url)) {
    const end = url.search(/[?#]/);
    return end < 0
      ? { prefix: '', path: url, tail: '' }
      : { prefix: '', path: url.slice(0, end), tail: url.slice(end) };
  }
  const [, scheme, authority, path, tail] = ABSOLUTE.exec(url) ?? [];
  if (!authority || authority.includes('@') || UNSAFE.test(authority) || !isOwnOrigin(url)) return null;
  return { prefix: scheme + authority, path, tail };
}

/**
 * Service paths under "/api/" on the page's own origin stand behind the aggregation gateway. "/api/wx" has its own
 * way, and everything else comes back unchanged.
 */
export function toApiUrl<T>(url: T): T | string {
  if (typeof url !== 'string') return url;
  const address = splitAddress(url);
  if (!address?.path.startsWith('/api/') || /^\/api\/wx(\/|$)/.test(address.path)) return url;
  return isPlainPath(address.path) ? `${address.prefix}/aggregation${address.path}${address.tail}` : url;
}
