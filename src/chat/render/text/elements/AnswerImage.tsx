import { use } from 'react';
import { isChartDataFile } from '~/app/net/projectFileUrl';
import { useAnswerPicture } from '../useAnswerPicture';
import { ChartFile } from './charts';
import { TextScopeContext } from './TextScope';

interface AnswerImageProps {
  address: string;
  alt?: string;
  title?: string;
  width?: string;
  height?: string;
}

function Picture({ address, ...attributes }: AnswerImageProps) {
  const { itemContextId } = use(TextScopeContext);
  const { source, link } = useAnswerPicture(address, itemContextId);
  // The answer names any host: none needs to know where it is read.
  return (
    <img
      {...attributes}
      className="wu-image"
      src={link}
      data-origin-src={source}
      referrerPolicy="no-referrer"
    />
  );
}

/** A picture, or the chart whose data lies beside it. */
export function AnswerImage(props: AnswerImageProps) {
  const { itemContextId } = use(TextScopeContext);
  if (!props.address) return null;
  if (!isChartDataFile(props.address)) return <Picture {...props} />;
  return <ChartFile address={props.address} contextId={itemContextId} />;
}
