/*
 * Shows a remote picture under its title, with a note in its place while it loads or after it
 * failed. The address first gets the access parameters of the conversation, then `useAuthImage`
 * turns it into the link that is drawn.
 */
import { useTranslation } from 'react-i18next';
import { withFileAccessParams } from '~/app/net/projectFileUrl';
import type { QuestionInfo } from '~/chat/render/tree/AnswerRenderer';
import { useAuthImage } from '~/ui/pictures/useAuthImage';
import { ViewerTitle } from './ViewerTitle';
import './viewers.css';

interface RemoteImageProps {
  url?: string;
  title?: string;
  itemContextId?: string;
  _questionInfo?: QuestionInfo;
}

export function RemoteImage({ url = '', title = '', itemContextId, _questionInfo }: RemoteImageProps) {
  const { t } = useTranslation();
  // The item's own conversation goes before that of the question.
  const address = withFileAccessParams(url, itemContextId || _questionInfo?.itemContextId);
  // `loading` also picks the words of the note, so an earlier error isn't announced during a new
  // load.
  const { loading, error, link } = useAuthImage(address, { isOutside: true });
  return (
    <div className="remote-viewer">
      <ViewerTitle title={title} />
      {loading || error !== undefined ? (
        <p className="remote-content-note" role="status">
          {t(loading ? 'remote_file_loading' : 'remote_file_failed')}
        </p>
      ) : (
        <img className="remote-image" src={link} alt={title} referrerPolicy="no-referrer" />
      )}
    </div>
  );
}
