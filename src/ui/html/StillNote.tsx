import { useTranslation } from 'react-i18next';
import { copyText } from '~/app/host/copyText';
import { Button } from '../controls/Button';
import { showToast } from '../showToast';
import './StillNote.css';

/**
 * Above a stranger's document that is shown without its scripts. `link` leads to a page of ours that shows it whole in a
 * browser. It is copied, not opened: the phone would open it beside its functions again.
 */
export function StillNote({ link }: { link: string }) {
  const { t } = useTranslation();
  const copy = () =>
    void showToast(t(copyText(link) ? 'share_preview_copied_hint' : 'share_preview_copy_failed'));
  return (
    <div className="still-note" role="note">
      <span>{t('htmlPreview.still')}</span>
      <Button isSmall onClick={copy}>
        {t('share_preview_copy_link')}
      </Button>
    </div>
  );
}
