import { toSafeHttpUrl } from '~/app/base/links/newsLink';
import { hasHostMember } from '../zlobject';

export interface PreparedCustomerContent {
  path: string;
  title: string;
  coverUrl?: string;
  coverImageData?: string;
}

const COVER_PREFIX = 'data:image/jpeg;base64,';
const COVER_MAX_CHARACTERS = 140_000;
const COVER_MAX_BYTES = 102_400;

/** What the host loads a cover from. */
export function acceptedCoverUrl(value: unknown): string | undefined {
  const url = toSafeHttpUrl(value);
  return url.startsWith('https:') ? url : undefined;
}

function acceptedCoverImage(value: unknown): string | undefined {
  if (typeof value !== 'string' || value.length > COVER_MAX_CHARACTERS || !value.startsWith(COVER_PREFIX)) {
    return undefined;
  }
  const encoded = value.slice(COVER_PREFIX.length);
  const padding = /=*$/.exec(encoded)?.[0].length ?? 0;
  const bytes = (encoded.length / 4) * 3 - padding;
  const isAccepted =
    encoded.length % 4 === 0 && bytes <= COVER_MAX_BYTES && /^[A-Za-z0-9+/]*={0,2}$/.test(encoded);
  return isAccepted ? value : undefined;
}

export const canSharePreparedCustomerContent = (): boolean => hasHostMember('sharePreparedCustomerContent');

/** Sends a page to a customer. A cover that the host would refuse is left out, so that the page still goes. */
export async function sharePreparedCustomerContent(content: PreparedCustomerContent): Promise<boolean> {
  const { path, title } = content;
  if (typeof path !== 'string' || typeof title !== 'string' || !path || !title.trim()) return false;
  if (!canSharePreparedCustomerContent()) return false;
  const coverUrl = acceptedCoverUrl(content.coverUrl);
  const coverImageData = acceptedCoverImage(content.coverImageData);
  const payload = JSON.stringify({ path, title, coverUrl, coverImageData });
  try {
    return (await window.zlobject?.sharePreparedCustomerContent?.(payload)) === true;
  } catch {
    return false;
  }
}
