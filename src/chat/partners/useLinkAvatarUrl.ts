import { parseUrl } from '~/app/base/links/parseUrl';
import { useAuthImage } from '~/ui/pictures/useAuthImage';

const GATEWAY = '/aggregation/upstream';
const AVATAR = /^(\/aggregation\/upstream)?\/api\/v0\/link\/digital-human\/avatar\/image\//;
/** What some server on the way could read as another path. */
const LEADS_ELSEWHERE = /(^|\/)\.{1,2}\/|%2f|%5c/i;

/** Where the picture of a digital human is handed out; "" for every other address. */
function avatarPath(address: string): string {
  let path = address;
  if (!/^\/(?!\/)/.test(address)) {
    const url = parseUrl(address, window.location.href);
    if (url?.origin !== window.location.origin) return '';
    path = url.pathname + url.search;
  }
  if (!AVATAR.test(path) || LEADS_ELSEWHERE.test(address)) return '';
  return path.startsWith(GATEWAY) ? path : GATEWAY + path;
}

/**
 * What a picture element can show of an advisor's or a client's picture: those of digital humans are handed out only with
 * the session and are "" until they are here. Every other address stays as it is.
 */
export function useLinkAvatarUrl(address = ''): string {
  const path = avatarPath(address);
  const { link = '' } = useAuthImage(path);
  return path ? link : address;
}
