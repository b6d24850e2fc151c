import { isRecord, recordOf, textOf } from '~/app/base/records/read';
import { creativePreviewUrl } from '../creativePreviewUrl';

/** What an advisor shows to everybody. */
export interface SharedCreative {
  title: string;
  description: string;
  advisor: string;
  /** May be any address, or none. */
  avatarUrl: string;
  coverUrl: string;
  /** Of the live page; "" without one that may be shown. */
  pageUrl: string;
}

export const DESCRIPTION = '打开小程序，查看完整内容并继续咨询。';

/** Services name things on the share itself or on its creative. */
function readSharedCreative(share: unknown): SharedCreative {
  const fields = recordOf(share);
  const creative = recordOf(fields.creative);
  const advisor = recordOf(fields.digitalHuman ?? fields.profile);
  const format =
    textOf(creative.contentFormat) || textOf(fields.contentFormat) || (fields.creativeHtmlUrl ? 'HTML' : '');
  const page = textOf(creative.contentUrl) || textOf(fields.contentUrl) || textOf(fields.creativeHtmlUrl);
  return {
    title: textOf(fields.creativeName) || textOf(creative.creativeName) || 'ZoltAI创意分享',
    description: textOf(fields.creativeDescription) || textOf(creative.creativeDescription) || DESCRIPTION,
    advisor: textOf(advisor.displayName) || textOf(fields.digitalHumanName) || 'ZoltAI',
    avatarUrl: textOf(advisor.avatarUrl) || textOf(fields.digitalHumanAvatarUrl),
    coverUrl: textOf(fields.coverUrl) || textOf(creative.coverUrl),
    pageUrl: format.toUpperCase() === 'HTML' ? creativePreviewUrl(page) : '',
  };
}

/** For strangers: the service is shown no session, whoever looks. */
export async function loadSharedCreative(token: string, signal: AbortSignal): Promise<SharedCreative> {
  const address = `/aggregation/upstream/api/v0/link/creative-market/shares/p/scene/${encodeURIComponent(token)}/preview`;
  const response = await fetch(address, { credentials: 'omit', signal });
  if (!response.ok) throw new Error(`HTTP ${response.status}`);
  const reply: unknown = await response.json();
  if (!isRecord(reply) || reply.success === false || (textOf(reply.code) || '0') !== '0')
    throw new Error('The share is not available');
  return readSharedCreative(reply.data ?? reply);
}
