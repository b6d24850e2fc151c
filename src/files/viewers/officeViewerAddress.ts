import { OFFICE_VIEWER_EMBED_URL, PRODUCT_ORIGIN, PUBLIC_FILE_ORIGIN } from '~/app/base/settings';

const PRIVATE =
  /^(localhost|127\.0\.0\.1|0\.0\.0\.0|\[::1\]|10(\.\d{1,3}){3}|192\.168(\.\d{1,3}){2}|172\.(1[6-9]|2\d|3[01])(\.\d{1,3}){2})$/;

function originOf(address: string): URL | null {
  try {
    const url = new URL(address);
    return /^https?:$/.test(url.protocol) && !PRIVATE.test(url.hostname) ? url : null;
  } catch {
    return null;
  }
}

/** The online viewer fetches a file itself, and reaches no host of the page's own network. */
export function toPublicFileUrl(address: string): string {
  try {
    const url = new URL(address, window.location.href);
    if (!PRIVATE.test(url.hostname)) return url.href;
    const { origin } = originOf(PUBLIC_FILE_ORIGIN) ?? new URL(PRODUCT_ORIGIN);
    return origin + url.pathname + url.search + url.hash;
  } catch {
    return address;
  }
}

/** The page that shows an office file; "" for anything but a web address, which a frame would run. */
export function officeViewerAddress(address: string): string {
  const file = address && toPublicFileUrl(address);
  return /^https?:\/\//i.test(file) ? `${OFFICE_VIEWER_EMBED_URL}?src=${encodeURIComponent(file)}` : '';
}
