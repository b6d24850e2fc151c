import { use } from 'react';
import { rewritePelmoResourceUrl } from '~/app/base/dataHelpers';
import { isChartDataFile, resolveProjectFileUrl } from '~/app/net/projectFileUrl';
import { isAllowedFileOrigin } from '~/app/net/safeFileUrls';
import { useAuthImage } from '~/ui/useAuthImage';
import { ChartFile } from './charts';
import { TextScopeContext } from './TextScope';

interface AnswerImageProps {
  address: string;
  alt?: string;
  title?: string;
  width?: string;
  height?: string;
}

/** The page of a shared conversation has no session: its pictures are public. */
const isSharedPage = () =>
  window.location.hash.includes('/SharePreview') || window.location.pathname.includes('/share/');

function isOwn(address: string): boolean {
  try {
    return isAllowedFileOrigin(new URL(address, document.baseURI).origin);
  } catch {
    return false;
  }
}

function Picture({ address, ...attributes }: AnswerImageProps) {
  const { itemContextId } = use(TextScopeContext);
  const source = rewritePelmoResourceUrl(resolveProjectFileUrl(address, itemContextId)).replace(
    /^https?:(?=\/\/)/i,
    '',
  );
  const { link } = useAuthImage(isSharedPage() || !isOwn(source) ? null : source);
  return <img {...attributes} className="wu-image" src={link ?? source} data-origin-src={source} />;
}

/** A picture, or the chart whose data lies beside it. */
export function AnswerImage(props: AnswerImageProps) {
  const { itemContextId } = use(TextScopeContext);
  if (!props.address) return null;
  if (!isChartDataFile(props.address)) return <Picture {...props} />;
  return <ChartFile address={props.address} contextId={itemContextId} />;
}
