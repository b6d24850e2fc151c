import { getAppLanguage } from '~/i18n/appLanguage';
import { getFromLink } from '~/markets/links/linkService';

/** A page that an advisor has sent to a client. */
export interface SharedCreative {
  creativeName?: string;
  creativeDescription?: string;
}

const SHARE_ID = /^[1-9]\d*$/;

export async function getCreativeShare(shareId: string): Promise<SharedCreative | null> {
  if (!SHARE_ID.test(shareId)) return null;
  const language = getAppLanguage() === 'en-US' ? 'en' : 'zh';
  const reply = await getFromLink(`/creative-market/shares/${shareId}`, { language });
  if (reply?.code !== 0 || reply.success === false) throw new Error('Share request failed');
  return reply.data as SharedCreative | null;
}
