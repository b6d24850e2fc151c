import { parseUrl } from '~/app/base/links/parseUrl';
import { getUrlParams } from '~/app/base/links/getUrlParams';
import { PRODUCT_ORIGIN } from '~/app/base/settings';
import { isAllowedFileOrigin, isOwnAddress, pathOnOwnOrigin } from './safeFileUrls';

/** Agents write files into a folder per conversation and name them by paths that begin with this. */
const PROJECT = 'project/';
const PROJECT_FOLDER = /(?:^|[/:\s])project\//;
const ESTUARY = '/trellin/estuary/';
/** Addresses that the file service has given out, whatever their folders are called. */
const SERVED = /\/trellin\/(estuary|files)\//i;
/** Opens private files to whoever holds it: a shared page carries it in its address. */
const FILE_SECRET = 'trellin-file-secret';

let readContextId = (): string => '';

/** The store knows the conversation on the screen, and the floor doesn't know the store. */
export function setContextIdSource(getter: () => string): void {
  readContextId = getter;
}

const isAbsolute = (address: string) => /^https?:\/\//i.test(address);

/** Routes stand behind the "#" and have a query of their own. */
function pageParam(name: string): string {
  const { search, hash } = window.location;
  return getUrlParams(search.slice(1))[name] || getUrlParams(hash.split('?')[1])[name] || '';
}

function storedContextId(): string {
  try {
    return localStorage.getItem('a2a-context-id') ?? '';
  } catch {
    return '';
  }
}

function decoded(segment: string): string {
  try {
    return decodeURIComponent(segment);
  } catch {
    return segment;
  }
}

/** Decoded before the dots are dropped, so that no escape hides them, and encoded once after. */
const cleanPath = (path: string) =>
  path
    .split('/')
    .flatMap((segment) => decoded(segment).split(/[\\/]/))
    .filter((segment) => segment && segment !== '.' && segment !== '..')
    .map(encodeURIComponent)
    .join('/');

/**
 * The address at which the file service hands out a file of the conversation's project. What names no such file, or
 * already is such an address, comes back unchanged; so does everything while no conversation is known.
 */
export function resolveProjectFileUrl(value: string, contextId = ''): string {
  if (!value || typeof value !== 'string' || SERVED.test(value)) return value;
  const folder = PROJECT_FOLDER.exec(value);
  // Other hosts have folders of that name, too, and needn't know the conversation.
  if (!folder || (/^\s*(https?:|[\\/]{2})/i.test(value) && !isOwnAddress(value))) return value;
  // In a bare path "#" belongs to the name.
  const [written] = value.slice(folder.index + folder[0].length).split(isAbsolute(value) ? /[?#]/ : '?', 1);
  const path = cleanPath(written);
  const id =
    contextId || readContextId() || pageParam('contextId') || pageParam('sessionId') || storedContextId();
  if (!path || !id) return value;
  const address = `${ESTUARY}${encodeURIComponent(id)}/${PROJECT}${path}`;
  return isAbsolute(value) ? (parseUrl(value)?.origin ?? '') + address : address;
}

const pageOrigin = () => (/^https?:/.test(window.location.origin) ? window.location.origin : PRODUCT_ORIGIN);

export const toAbsoluteUrl = (value: string): string =>
  !value || isAbsolute(value) ? value : (parseUrl(value, pageOrigin())?.href ?? value);

/** The address to fetch a file from: the page's file secret travels along, but only to our own origins. */
export function withFileAccessParams(value: string, contextId = ''): string {
  if (!value) return value;
  const address = resolveProjectFileUrl(value, contextId);
  const url = parseUrl(address, pageOrigin());
  if (!url) {
    if (address.includes('redirect=')) return address;
    return `${address}${address.includes('?') ? '&' : '?'}redirect=false`;
  }
  if (!url.searchParams.has('redirect')) url.searchParams.set('redirect', 'false');
  const secret = pageParam(FILE_SECRET);
  if (secret && !url.searchParams.has(FILE_SECRET) && isAllowedFileOrigin(url.origin)) {
    url.searchParams.set(FILE_SECRET, secret);
  }
  return isAbsolute(address) || url.origin !== pageOrigin() ? url.href : pathOnOwnOrigin(url);
}

function fileNameOf(value: string): string {
  try {
    return decodeURIComponent(new URL(value, 'https://files.invalid/').pathname.split('/').pop() ?? '');
  } catch {
    return decoded(value.split(/[?#]/, 1)[0].split('/').pop() ?? '');
  }
}

/** Files that hold a chart: drawn as one, whatever their ending. */
export const isChartDataFile = (value: unknown): boolean =>
  typeof value === 'string' &&
  /^(chart_.*\.json|data_visualization.*\.(png|json))$/is.test(fileNameOf(value));

/** Beside each chart's picture lies its data. */
export const chartJsonUrl = (value: string, contextId = ''): string =>
  value && resolveProjectFileUrl(value.replace(/\.png(?=$|[?#])/i, '.json'), contextId);
