import type { AnnouncementItem } from '~/tasks/onboarding/HomeAnnouncementPopup';
import { builtInAnnouncements } from './builtInAnnouncements';
import { adClosesOnRead, classifyAdDetail, parseConfiguredPopup } from './configuredPopup';
import type { MarketAd } from './marketAdsApi';

interface Reader {
  isChinese: boolean;
  /** His company pays: nobody sells him points. */
  isEnterprise: boolean;
}

const SELLS_POINTS = /^\/personalCenter\/upgradePlan(?=$|[/?#])/i;

const isFor =
  ({ isEnterprise }: Reader) =>
  (item: AnnouncementItem) =>
    !isEnterprise ||
    (item.kind !== 'topup' && !(item.kind === 'configured' && SELLS_POINTS.test(item.path ?? '')));

function toItem(ad: MarketAd, isChinese: boolean): AnnouncementItem | undefined {
  const mode = classifyAdDetail(ad.detail);
  if (mode === 'remote') return parseConfiguredPopup(ad, isChinese);
  const known = builtInAnnouncements.find(({ item }) => item.key === ad.code);
  return mode === 'local' && known ? { ...known.item, closeOnRead: adClosesOnRead(ad.detail) } : undefined;
}

/** What the service wants shown, each code once; codes and contents that this build can't show are left out. */
export function announcementsOf(ads: MarketAd[], reader: Reader): AnnouncementItem[] {
  const items = new Map<string, AnnouncementItem>();
  for (const ad of ads) {
    const item = toItem(ad, reader.isChinese);
    if (item && !items.has(item.key)) items.set(item.key, item);
  }
  return [...items.values()].filter(isFor(reader));
}

export const previewedAnnouncements = (keys: string[], reader: Reader): AnnouncementItem[] =>
  builtInAnnouncements
    .filter(({ previewKey }) => keys.includes(previewKey))
    .map(({ item }) => item)
    .filter(isFor(reader));
