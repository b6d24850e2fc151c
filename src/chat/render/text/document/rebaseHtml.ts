import { parseUrl } from '~/app/base/links/parseUrl';
import { PRODUCT_ORIGIN } from '~/app/base/settings';
import { withFileAccessParams } from '~/app/net/projectFileUrl';
import { parseSharedFileUrl } from '~/app/net/safeFileUrls';
import { setBase } from '~/ui/html/frameHtml';

const FILE_SERVICE_PATH = /^\/(trellin\/(estuary|files)|pelmo-resource)\//;
/** Addresses with one of these are signed as they stand: another parameter would break them. */
const SIGNATURE_NAME =
  /^(signature|sig|token|access_token|(x-amz|x-oss|x-goog|q-sign)-.*|ossaccesskeyid|awsaccesskeyid|expires|policy|key-pair-id)$/i;
const ACCESS_PARAMS = ['redirect', 'trellin-file-secret'];
const LINK_ATTRIBUTES = ['src', 'href', 'poster'];
const PROJECT = '/project/';

export const isFileServicePath = (path: string): boolean => FILE_SERVICE_PATH.test(path);

/** Null for what isn't a web address. */
function webUrl(address: string, base?: URL | string): URL | null {
  const url = parseUrl(address, base);
  return url && /^https?:$/.test(url.protocol) ? url : null;
}

const hasCredentials = (url: URL) => !!(url.username || url.password);

/** Our own file service hands a file out only with its access parameters. */
function withAccess(url: URL): string {
  const isOwn = url.origin === window.location.origin || url.origin === PRODUCT_ORIGIN;
  const isSigned = [...url.searchParams.keys()].some((name) => SIGNATURE_NAME.test(name));
  if (isOwn && isFileServicePath(url.pathname) && !isSigned && !hasCredentials(url)) {
    const given = new URL(withFileAccessParams(url.href)).searchParams;
    for (const name of ACCESS_PARAMS) {
      const value = given.get(name);
      if (value !== null && !url.searchParams.has(name)) url.searchParams.set(name, value);
    }
  }
  return url.href;
}

/** The folder that a document may take its pictures and styles from; "" where there is no limit. */
function projectRootOf({ pathname }: URL): string {
  const start = pathname.indexOf(PROJECT);
  return start < 0 ? '' : pathname.slice(0, start + PROJECT.length);
}

function staysInside(url: URL, base: URL, root: string): boolean {
  if (!root || url.origin !== base.origin) return true;
  try {
    const path = decodeURIComponent(url.pathname).replace(/\\/g, '/');
    return (
      url.pathname.startsWith(root) && path.startsWith(decodeURIComponent(root)) && !/\/\.\.(\/|$)/.test(path)
    );
  } catch {
    return false;
  }
}

/** What a document's address becomes; null when it would leave the project. */
function rebased(value: string, base: URL, folder: URL): string | null {
  if (!value || /^([#?]|[a-z][a-z\d+.-]*:)/i.test(value)) return value;
  const root = projectRootOf(base);
  const isProjectPath = !!root && value.startsWith(PROJECT);
  const url = isProjectPath
    ? webUrl(base.origin + root + value.slice(PROJECT.length))
    : webUrl(value, folder);
  if (!url) return null;
  const mayLeave = !isProjectPath && /^[\\/]/.test(value);
  return mayLeave || staysInside(url, base, root) ? withAccess(url) : null;
}

/**
 * Points the relative addresses of a document at the folder that it came from. False when nobody knows the folder: a
 * shared file stands alone, unless the document itself names its place.
 */
export function rebaseHtml(page: Document, address: string): boolean {
  const ownBase = page.querySelector('base')?.getAttribute('href') ?? '';
  let base = new URL(address, window.location.href);
  if (parseSharedFileUrl(base.href)) {
    const named = webUrl(ownBase);
    if (!named || hasCredentials(named)) {
      setBase(page, 'about:blank');
      return false;
    }
    base = named;
  }

  const named = ownBase ? webUrl(ownBase, base) : null;
  const folder = new URL(named && staysInside(named, base, projectRootOf(base)) ? named : base);
  Object.assign(folder, { username: '', password: '', search: '', hash: '' });
  for (const element of page.querySelectorAll('[src], [href], [poster]')) {
    if (element.localName === 'base') continue;
    for (const name of LINK_ATTRIBUTES) {
      const value = element.getAttribute(name);
      if (value === null) continue;
      const next = rebased(value.trim(), base, folder);
      if (next === null) element.removeAttribute(name);
      else element.setAttribute(name, next);
    }
  }
  setBase(page, folder.href);
  return true;
}
