import { isTrustedNewsHost, openNewsOriginal, toSafeHttpUrl } from '~/app/base/links/newsLink';
import { announcementPageUrl, newsPageUrl } from '~/app/base/settings';
import { safeOpen } from '~/app/host/navigation/safeOpen';
import { getAppLanguage } from '~/i18n/appLanguage';
import { translate } from '~/i18n/translate';
import { lookupNewsMediaId } from '~/market/data/api/lookupNewsMediaId';
import { showToast } from '~/ui/showToast';
import type { ReferenceItem } from './ReferenceItem';

const isNews = ({ type }: ReferenceItem) => type === 'N' || type === 'NEWS';
const isAnnouncement = ({ type }: ReferenceItem) => type === 'A' || type === 'ANN';

/** Media type of announcements at the lookup service. */
const ANNOUNCEMENT_MEDIA = '03';

function ownLink({ url, chunk }: ReferenceItem): string {
  const link = [url, chunk?.url].find((text) => typeof text === 'string' && text.trim())?.trim() ?? '';
  return link.startsWith('//') ? `https:${link}` : link;
}

/** The terminal's page of a document that names only its id; "" when there is none. */
async function documentPage(item: ReferenceItem): Promise<string> {
  const id = item.docIdEncry || item.encry_doc_id;
  if (!id || !(isNews(item) || isAnnouncement(item))) return '';
  try {
    const query = isNews(item) ? id : { mediatype: ANNOUNCEMENT_MEDIA, objectid: id };
    const mediaId = (await lookupNewsMediaId(query)).docs?.[0]?.code?.[0];
    if (!mediaId) return '';
    const code = encodeURIComponent(mediaId);
    const isChinese = getAppLanguage() === 'zh-CN';
    return isNews(item)
      ? `${newsPageUrl}?code=${code}&lan=${isChinese ? 'zh' : 'en'}&newsopenstyle=zolt&terminaltitle=Zolt%20Orvex#/${id}`
      : `${announcementPageUrl}?code=${code}&lan=${isChinese ? 'cn' : 'en'}&terminaltitle=Zolt%20Orvex#/NA/${id}`;
  } catch (error) {
    console.error('Failed to resolve source url:', error);
    return '';
  }
}

/** News of the house opens in the application's own reader, everything else as the host opens links. */
function open(item: ReferenceItem, link: string): boolean {
  const article = isNews(item) && toSafeHttpUrl(link);
  if (article && isTrustedNewsHost(article)) return openNewsOriginal(article);
  return safeOpen(link);
}

let taps = 0;

/** Opens a source for the reader. False, after a word to the reader, when there is nothing to open. */
export async function resolveSourceLink(item: ReferenceItem): Promise<boolean> {
  const tap = (taps += 1);
  const link = ownLink(item) || (await documentPage(item));
  // During the lookup the reader has tapped again, here or on another source: that tap counts.
  if (tap !== taps) return false;
  if (link && open(item, link)) return true;
  void showToast(translate('NoSourceUrl'));
  return false;
}
