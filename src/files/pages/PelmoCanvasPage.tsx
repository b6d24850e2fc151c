import { useParams } from 'react-router';
import { AnswerPart } from '~/chat/render/steps/AnswerPart';
import { PicturePage } from './PicturePage';

/** One picture of an answer; its address stands in the route. */
export function PelmoCanvasPage() {
  const { urlData = '' } = useParams();
  return (
    <PicturePage>
      <AnswerPart name="A2A.RemoteImage" url={urlData} displayMode="artifact" />
    </PicturePage>
  );
}
