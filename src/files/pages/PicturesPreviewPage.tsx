import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import { PicturePage } from './PicturePage';

/** A picture without an address, which was put into the store before the page opened. */
export function PicturesPreviewPage() {
  const { t } = useTranslation();
  const { base64, base64Cors } = useSelector(({ a2a }: ConversationState) => a2a.imgUrlBase64);
  const picture = base64 || base64Cors;
  return (
    <PicturePage>
      {picture ? <img src={picture} alt={t('picturePage')} /> : <p role="status">{t('no_data')}</p>}
    </PicturePage>
  );
}
