import { parseUrl } from '~/app/base/links/parseUrl';
import { textOf } from '~/app/base/records/read';
import { PRODUCT_ORIGIN } from '~/app/base/settings';
import { toAbsoluteUrl } from '~/app/net/projectFileUrl';

const FILE_FOLDERS = ['/trellin/estuary/', '/trellin/files/'];

/** The whole address of a creative's page. Creatives run scripts, so they come from nowhere but our own file service: else "". */
export function creativePreviewUrl(value: unknown): string {
  const url = parseUrl(toAbsoluteUrl(textOf(value)));
  if (!url) return '';
  const isOwnFile =
    url.origin === window.location.origin && FILE_FOLDERS.some((folder) => url.pathname.startsWith(folder));
  return /^https?:$/.test(url.protocol) && (url.origin === PRODUCT_ORIGIN || isOwnFile) ? url.href : '';
}

export const isAllowedCreativePreviewUrl = (value: unknown): boolean => creativePreviewUrl(value) !== '';
