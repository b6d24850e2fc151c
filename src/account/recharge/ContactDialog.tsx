import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { handPictureToHost } from '~/app/host/handPictureToHost';
import { saveAs } from '~/app/host/saveAs';
import { CUSTOMER_SERVICE_LINK } from '~/app/base/settings';
import { Button } from '~/ui/controls/Button';
import { IconButton } from '~/ui/controls/IconButton';
import { CenterDialog } from '~/ui/layer/CenterDialog';
import { QrCode } from '~/ui/pictures/QrCode';
import { useSharePictureHook } from '~/ui/pictures/useSharePictureHook';
import { useSaveSuccessToast } from '~/ui/useSaveSuccessToast';
import './ContactDialog.css';
import { drawSupportCode } from './drawSupportCode';

/** A phone that never answers doesn't hold the button for ever. */
const LONGEST_SAVE_MS = 30_000;

/** Brings the reader to our customer service in WeChat. */
export function ContactDialog({ visible, onClose }: { visible: boolean; onClose: () => void }) {
  const { t } = useTranslation();
  const [isSaving, setSaving] = useState(false);
  const praise = useSaveSuccessToast({ contentKey: 'RechargeContactSaveSuccess' });
  const complain = useSaveSuccessToast({ contentKey: 'RechargeContactSaveFailed', icon: 'fail' });
  useSharePictureHook(() => {
    if (!isSaving) return;
    setSaving(false);
    praise();
  });
  useEffect(() => {
    if (!isSaving) return undefined;
    const timer = setTimeout(() => setSaving(false), LONGEST_SAVE_MS);
    return () => clearTimeout(timer);
  }, [isSaving]);

  const close = () => {
    setSaving(false);
    onClose();
  };
  const save = async () => {
    setSaving(true);
    try {
      const picture = (await drawSupportCode()).toDataURL('image/png');
      // The phone says by itself when it has the picture.
      if (handPictureToHost(picture) !== 'fallback') return;
      saveAs(picture, 'orvex-customer-service.png');
      praise();
    } catch {
      complain();
    }
    setSaving(false);
  };

  return (
    <CenterDialog
      label={t('RechargeContactDialogTitle')}
      visible={visible}
      onClose={close}
      closesBeside
      popupClassName="orvex-contact-popup"
      className="orvex-recharge-contact-dialog"
    >
      <IconButton
        className="orvex-recharge-contact-dialog__close"
        icon="close"
        label={t('RechargeContactClose')}
        onClick={close}
      />
      <h2>{t('RechargeContactDialogTitle')}</h2>
      <p>{t('RechargeContactDialogDesc')}</p>
      <QrCode text={CUSTOMER_SERVICE_LINK} label={t('RechargeContactDialogTitle')} size={200} />
      <Button kind="filled" isBusy={isSaving} onClick={() => void save()}>
        {t(isSaving ? 'RechargeProcessing' : 'RechargeContactSave')}
      </Button>
    </CenterDialog>
  );
}
