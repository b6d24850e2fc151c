import type { AnnouncementItem } from '~/tasks/onboarding/HomeAnnouncementPopup';
import type { MarketAd } from './marketAdsApi';

type Fields = Record<string, unknown>;

const isFields = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** The part of an ad's detail that speaks of this application; other products read theirs. */
const appEntry = (detail: unknown): Fields | undefined =>
  Array.isArray(detail)
    ? detail.find((entry): entry is Fields => isFields(entry) && entry.product === 'orvex-APP')
    : undefined;

/** "local": the page knows the ad by its code. "remote": the detail describes it whole. */
export function classifyAdDetail(detail: unknown): 'local' | 'remote' | 'invalid' {
  if (!detail || (typeof detail === 'object' && !Object.keys(detail).length)) return 'local';
  const entry = appEntry(detail);
  if (!entry) return 'invalid';
  const { useRemote = 0 } = entry;
  if (useRemote === 0) return 'local';
  return useRemote === 1 ? 'remote' : 'invalid';
}

export const adClosesOnRead = (detail: unknown): boolean => appEntry(detail)?.closeOnRead !== 0;

const MEDIA_PATH = '/api/v0/media/p/image/';

/** Pictures of the media service go through its proxy. The path is tested as the service will read it. */
function toMediaUrl(path: string): string | undefined {
  try {
    const decoded = decodeURIComponent(path);
    if (!decoded || decoded.includes('..') || decoded.includes('\\')) return undefined;
    const escaped = decoded.split('/').map(encodeURIComponent).join('/');
    return `/api/v0/media/p/image-proxy?path=${escaped}`;
  } catch {
    return undefined;
  }
}

export function toAdImageUrl(image: unknown): string | undefined {
  if (typeof image !== 'string' || !image || image !== image.trim()) return undefined;
  if (image.startsWith(MEDIA_PATH)) return toMediaUrl(image.slice(MEDIA_PATH.length));
  if (!/^https?:\/\//i.test(image)) return undefined;
  try {
    const { username, password } = new URL(image);
    return username || password ? undefined : image;
  } catch {
    return undefined;
  }
}

/** Only routes of the application. */
function routeOf(actions: unknown): string | undefined {
  if (!isFields(actions) || actions.type !== 'route') return undefined;
  const { path } = actions;
  return typeof path === 'string' && /^\/(?!\/)[^\\\r\n]*$/.test(path) ? path : undefined;
}

const isText = (value: unknown): value is string => typeof value === 'string';

/** An ad as the service describes it; nothing when a piece is missing in the reader's language. */
export function parseConfiguredPopup(
  { code, detail }: MarketAd,
  isChinese: boolean,
): AnnouncementItem | undefined {
  const entry = appEntry(detail);
  if (!code?.trim() || !entry || classifyAdDetail(detail) !== 'remote') return undefined;
  if (entry.schemaVersion !== 1 || entry.presentations !== 'popup' || !isFields(entry.content))
    return undefined;
  const { title, description, media } = entry.content;
  if (!isFields(title) || !isFields(description) || !isFields(media) || media.type !== 'image')
    return undefined;

  const locale = isChinese ? 'zh-CN' : 'en-US';
  const [heading, lines, image] = [title[locale], description[locale], toAdImageUrl(media[locale])];
  if (!isText(heading) || !heading.trim() || !Array.isArray(lines) || !lines.every(isText) || !image) {
    return undefined;
  }
  return {
    key: code,
    kind: 'configured',
    title: heading,
    lines,
    image,
    path: routeOf(entry.actions),
    closeOnRead: adClosesOnRead(detail),
  };
}
