import { type Fields, recordOf, textOf } from '~/app/base/records/read';
import { acceptedCoverUrl } from '~/app/host/members/preparedCustomerContent';
import { postToLink } from '~/chat/partners/linkService';
import { creativePreviewUrl } from './creativePreviewUrl';

/** What the service has prepared for one share of a creative. */
export interface CustomerShare {
  shareToken: string;
  coverUrl?: string;
  creativeName: string;
  creativeDescription: string;
  /** "" for what isn't HTML, or may not be shown. */
  creativeHtmlUrl: string;
  creativeHtmlFormat: 'HTML' | '';
}

/** Tokens become part of addresses that clients open. */
export const isShareToken = (token: string): boolean =>
  token !== '' && token.length <= 128 && [...token].every((letter) => letter >= ' ' && letter !== '\x7F');

function readShare(share: Fields): CustomerShare {
  const creative = recordOf(share.creative);
  const shareToken = typeof share.shareToken === 'string' ? share.shareToken.trim() : '';
  if (!isShareToken(shareToken)) throw new Error('Invalid customer share response');
  const format = textOf(creative.contentFormat) || textOf(share.contentFormat);
  const page = creative.contentUrl ?? share.contentUrl;
  const creativeHtmlUrl = format.toUpperCase() === 'HTML' ? creativePreviewUrl(page) : '';
  const coverUrl = acceptedCoverUrl(share.coverUrl) ?? acceptedCoverUrl(creative.coverUrl);
  return {
    shareToken,
    ...(coverUrl && { coverUrl }),
    creativeName: textOf(share.creativeName) || textOf(creative.creativeName),
    creativeDescription: textOf(share.creativeDescription) || textOf(creative.creativeDescription),
    creativeHtmlUrl,
    creativeHtmlFormat: creativeHtmlUrl && 'HTML',
  };
}

interface NewShare {
  creativeId: string;
  digitalHumanId: string;
  /** The same key never makes a second share. */
  idempotencyKey: string;
}

/** Lets clients open a creative, and ask the advisor's digital human about it. */
export async function createCustomerShare({
  creativeId,
  digitalHumanId,
  idempotencyKey,
}: NewShare): Promise<CustomerShare> {
  if (!creativeId || !digitalHumanId || !/^[\w-]{8,128}$/.test(idempotencyKey))
    throw new Error('Invalid customer share request');
  const share = await postToLink(
    '/creative-market/shares',
    { creativeId, digitalHumanId, active: true },
    { headers: { 'Idempotency-Key': idempotencyKey } },
  );
  return readShare(recordOf(share));
}
