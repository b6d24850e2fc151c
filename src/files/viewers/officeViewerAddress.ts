import { parseUrl } from '~/app/base/links/parseUrl';
import { OFFICE_VIEWER_EMBED_URL, PRODUCT_ORIGIN, PUBLIC_FILE_ORIGIN } from '~/app/base/settings';

const PRIVATE =
  /^(localhost|127\.0\.0\.1|0\.0\.0\.0|\[::1\]|10(\.\d{1,3}){3}|192\.168(\.\d{1,3}){2}|172\.(1[6-9]|2\d|3[01])(\.\d{1,3}){2})$/;

function publicOrigin(): string {
  const { protocol = '', hostname = '', origin } = parseUrl(PUBLIC_FILE_ORIGIN) ?? {};
  return origin && /^https?:$/.test(protocol) && !PRIVATE.test(hostname) ? origin : PRODUCT_ORIGIN;
}

/** The online viewer fetches a file itself, and reaches no host of the page's own network. */
export function toPublicFileUrl(address: string): string {
  const url = parseUrl(address, window.location.href);
  if (!url) return address;
  return PRIVATE.test(url.hostname) ? publicOrigin() + url.pathname + url.search + url.hash : url.href;
}

/** The page that shows an office file; "" for anything but a web address, which a frame would run. */
export function officeViewerAddress(address: string): string {
  const file = address && toPublicFileUrl(address);
  return /^https?:\/\//i.test(file) ? `${OFFICE_VIEWER_EMBED_URL}?src=${encodeURIComponent(file)}` : '';
}
