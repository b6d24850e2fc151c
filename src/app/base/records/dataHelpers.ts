import { v7 } from 'uuid';
import { translate } from '~/i18n/translate';
import { parseUrl } from '../links/parseUrl';
import { AI_BRAND_HOST } from '../settings';

/** Ids sort by the time they were made; a stored conversation is taken up again only under an id of this form. */
export const newId = (): string => v7();

/** `ThinkingRandom` and 5 give the keys `ThinkingRandom1` to `ThinkingRandom5`. */
export const numberedKeys = (prefix: string, count: number): string[] =>
  Array.from({ length: count }, (_, index) => `${prefix}${index + 1}`);

const SIZE_UNITS = ['B', 'KB', 'MB', 'GB', 'TB'];

/** From 1000 on the next unit is taken, so that no more than three digits stand before the point. */
export function formatFileSize(size: unknown): string | 0 {
  if (typeof size !== 'number' || !(size > 0)) return 0;
  let [rest, unit] = [size, 0];
  while (rest >= 1000 && unit < SIZE_UNITS.length - 1) {
    rest /= 1024;
    unit += 1;
  }
  return `${rest.toFixed(2)} ${SIZE_UNITS[unit]}`;
}

const RESOURCE_ADDRESS = new RegExp(`^https?://${AI_BRAND_HOST.replace(/\./g, '\\.')}/resource/`, 'i');

/** Public resources of the brand's site are fetched through the page's own origin, which may read them. */
export const rewritePelmoResourceUrl = (address = ''): string =>
  address.replace(RESOURCE_ADDRESS, '/pelmo-resource/');

function decodeOr(text: string, otherwise: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return otherwise;
  }
}

/** A name from an address is outside text: only what follows the last slash can be a file's name. */
const withoutFolders = (name: string) =>
  name.slice(Math.max(name.lastIndexOf('/'), name.lastIndexOf('\\')) + 1);

/** The name that an address gives its file, in a parameter or as the last part of its path. */
export function fileNameFromUrl(address = '', fallback = ''): string {
  const defaultName = fallback || translate('Table');
  if (!address) return defaultName;
  const url = parseUrl(address, 'https://files.invalid/');
  if (!url) return withoutFolders(address.split('?', 1)[0]) || defaultName;
  const given = ['fileName', 'filename', 'name'].map((name) => url.searchParams.get(name)).find(Boolean);
  // Some services encode the parameter twice.
  if (given) return withoutFolders(decodeOr(given, given)) || defaultName;
  const segment = withoutFolders(url.pathname);
  return withoutFolders(decodeOr(segment, segment)) || defaultName;
}
