import { type Dispatch, type SetStateAction, useEffect, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { Icon } from '~/ui/icons/Icon';
import { showToast } from '~/ui/showToast';
import { Spinner } from '~/ui/Spinner';
import { pictureFile } from '../../profile/pictureFile';
import { useAvatarPicker } from '../../profile/useAvatarPicker';
import './FeedbackPictures.css';

const MOST_PICTURES = 3;

interface FeedbackPicturesProps {
  pictures: readonly File[];
  onChange: Dispatch<SetStateAction<readonly File[]>>;
}

function Thumbnail({ file, onRemove }: { file: File; onRemove: () => void }) {
  const { t } = useTranslation();
  const address = useMemo(() => URL.createObjectURL(file), [file]);
  useEffect(() => () => URL.revokeObjectURL(address), [address]);
  return (
    <li className="feedback-pictures__one">
      <img src={address} alt="" />
      <button type="button" aria-label={t('delete')} onClick={onRemove}>
        <Icon name="close" size={14} />
      </button>
    </li>
  );
}

/** Up to three pictures that show what is meant. */
export function FeedbackPictures({ pictures, onChange }: FeedbackPicturesProps) {
  const { t } = useTranslation();
  const { openAlbum, isLoading } = useAvatarPicker({
    onImageSelected: (src) => {
      pictureFile(src).then(
        (file) => onChange((before) => [...before, file]),
        () => showToast(t('MyProfileImageReadFailed'), { icon: 'fail' }),
      );
    },
  });
  return (
    <section className="feedback-pictures">
      <h2>
        {t('MyAccountFeedbackUploadLabel')} <span>{t('MyAccountFeedbackUploadDesc')}</span>
      </h2>
      <ul>
        {pictures.map((file) => (
          <Thumbnail
            key={file.lastModified}
            file={file}
            onRemove={() => onChange((before) => before.filter((one) => one !== file))}
          />
        ))}
        {pictures.length < MOST_PICTURES && (
          <li className="feedback-pictures__one">
            <button
              type="button"
              className="feedback-pictures__add"
              aria-label={t('MyAccountFeedbackUploadLabel')}
              onClick={openAlbum}
            >
              {isLoading ? <Spinner /> : <Icon name="add" size={24} />}
            </button>
          </li>
        )}
      </ul>
    </section>
  );
}
