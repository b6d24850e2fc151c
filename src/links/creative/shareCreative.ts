import { newId } from '~/app/base/records/dataHelpers';
import {
  canShareContent,
  canSharePreparedCustomerContent,
  shareContent,
  sharePreparedCustomerContent,
} from '~/app/host/hostBridge';
import type { LatestCheck } from '~/app/net/useLatest';
import { SHARE_CHANNELS } from '~/chat/share/buildSharePayload';
import { publicRouteLink } from '~/chat/share/sharedConversationLink';
import { failWhenLate } from '~/ui/load/failWhenLate';
import type { Creative } from '../creativeApi';
import { createCustomerShare, type CustomerShare } from '../createCustomerShare';
import { captureCreativeCover } from '../preview/captureCreativeCover';
import { paintFallbackCover } from '../preview/paintFallbackCover';

/** A client in WeChat, or everybody who sees the advisor's Moments. */
export type WechatTarget = 'friend' | 'timeline';

interface ShareTexts {
  name: string;
  description: string;
}

/** The phone takes pictures of pages, too, that it can't load from an address. */
async function makeCover(
  { coverUrl, creativeHtmlUrl, creativeHtmlFormat }: CustomerShare,
  texts: ShareTexts,
): Promise<string | undefined> {
  if (coverUrl) return undefined;
  const page = { url: creativeHtmlUrl, format: creativeHtmlFormat };
  const cover = (await captureCreativeCover(page)) ?? (await paintFallbackCover(texts).catch(() => null));
  return cover ?? undefined;
}

/** As a card of our mini-program. */
async function sendToClient(share: CustomerShare, texts: ShareTexts, isWanted: LatestCheck) {
  const coverImageData = await makeCover(share, texts);
  const path = `/pages/route/index?shareToken=${encodeURIComponent(share.shareToken)}`;
  const card = { path, title: texts.name, coverUrl: share.coverUrl, coverImageData };
  return isWanted() && sharePreparedCustomerContent(card);
}

/** As a link to a page that anybody can open. */
function postToMoments({ shareToken }: CustomerShare, { name, description }: ShareTexts): boolean {
  const url = publicRouteLink(`/linkShare?shareToken=${encodeURIComponent(shareToken)}`);
  const payload = JSON.stringify({ title: name, content: description, url });
  return shareContent(name, description, SHARE_CHANNELS.timeline, payload);
}

export const canShareTo = (target: WechatTarget): boolean =>
  target === 'friend' ? canSharePreparedCustomerContent() : canShareContent();

interface Sharing {
  creative: Creative;
  /** Of the advisor, whom clients can ask about it. */
  digitalHumanId: string;
  target: WechatTarget;
  /** Nothing reaches the phone once this says no. */
  isWanted: LatestCheck;
}

/** Has the service prepare a share and hands it to the phone. Fails when either doesn't take it. */
export async function shareCreative({ creative, digitalHumanId, target, isWanted }: Sharing): Promise<void> {
  if (target === 'timeline' && !publicRouteLink('').startsWith('https:'))
    throw new Error('Only secure pages can be shared');
  const idempotencyKey = `customer-share-${newId()}`;
  const share = await failWhenLate(
    createCustomerShare({ creativeId: creative.id, digitalHumanId, idempotencyKey }),
  );
  if (!isWanted()) return;
  const texts = {
    name: share.creativeName || creative.name,
    description: share.creativeDescription || creative.description,
  };
  const isTaken =
    target === 'friend' ? await sendToClient(share, texts, isWanted) : postToMoments(share, texts);
  if (!isTaken) throw new Error('The phone has not taken the share');
}
