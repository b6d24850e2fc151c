import { useSearchParams } from 'react-router';
import { AnswerPart } from '~/chat/render/steps/AnswerPart';
import { PicturePage } from './PicturePage';

/** One picture, whose address stands in the query. */
export function ImagePreviewPage() {
  const [query] = useSearchParams();
  return (
    <PicturePage>
      <AnswerPart name="A2A.RemoteImage" url={query.get('url') ?? ''} displayMode="artifact" />
    </PicturePage>
  );
}
