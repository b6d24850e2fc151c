import { rewritePelmoResourceUrl } from '~/app/base/records/dataHelpers';
import { resolveProjectFileUrl } from '~/app/net/projectFileUrl';
import { useAuthImage } from '~/ui/pictures/useAuthImage';

/** The page of a shared conversation has no session: its pictures are public. */
const isSharedPage = () =>
  window.location.hash.includes('/SharePreview') || window.location.pathname.includes('/share/');

/** Where to load a picture that an answer names. `link` is what to show: our own are handed out only with the session. */
export function useAnswerPicture(address: string, contextId: string): { source: string; link: string } {
  const file = rewritePelmoResourceUrl(resolveProjectFileUrl(address, contextId));
  const source = file.replace(/^https?:(?=\/\/)/i, '');
  const { link = source } = useAuthImage(isSharedPage() ? null : source, { isOutside: true });
  return { source, link };
}
