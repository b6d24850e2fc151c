import { useCallback, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { Button } from '~/ui/controls/Button';
import { LoadState } from '~/ui/load/LoadState';
import { useLoad } from '~/ui/load/useLoad';
import { SharePicturePreview } from '~/ui/pictures/SharePicturePreview';
import { showToast } from '~/ui/showToast';
import { useBusyAction } from '~/ui/useBusyAction';
import { useSaveSuccessToast } from '~/ui/useSaveSuccessToast';
import { drawReferralPoster } from './drawReferralPoster';
import './ReferralPoster.css';

/** A picture with the user's own code on it, to be shared or kept. */
export function ReferralPoster({ link }: { link: string }) {
  const { t } = useTranslation();
  const language = useAppLanguage();
  const { busyId, run } = useBusyAction();
  const tellSaved = useSaveSuccessToast();
  const [shared, setShared] = useState('');
  const preview = useLoad(
    `poster ${language} ${link}`,
    () => drawReferralPoster({ link, language, isSquare: true }),
    { isOnce: true },
  );
  const { data: canvas } = preview;
  const hang = useCallback(
    (place: HTMLElement | null) => {
      if (canvas) place?.append(canvas);
    },
    [canvas],
  );
  const share = () =>
    void run('share', async () => (await drawReferralPoster({ link, language })).toDataURL('image/png'), {
      onSuccess: setShared,
      onError: (error) => {
        console.error('The referral poster could not be drawn:', error);
        void showToast(t('MyAccountInvitationDownloadFailed'), { icon: 'fail' });
      },
    });
  return (
    <>
      <div className="referral-poster">
        {canvas ? (
          <div ref={hang} role="img" aria-label={t('MyAccountInvitationTitle')} />
        ) : (
          <LoadState
            of={preview}
            waiting={t('MyAccountInvitationGenerating')}
            failed={t('MyAccountInvitationDownloadFailed')}
          />
        )}
      </div>
      {canvas && (
        <Button kind="filled" className="referral-poster__share" isBusy={busyId !== null} onClick={share}>
          {t(busyId ? 'MyAccountInvitationDownloading' : 'MyAccountInvitationDownloadPoster')}
        </Button>
      )}
      {shared && <SharePicturePreview url={shared} onClose={() => setShared('')} onSaveSuccess={tellSaved} />}
    </>
  );
}
