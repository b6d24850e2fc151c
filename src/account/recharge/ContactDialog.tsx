import { useTranslation } from 'react-i18next';
import { CUSTOMER_SERVICE_LINK } from '~/app/base/settings';
import { Button } from '~/ui/controls/Button';
import { IconButton } from '~/ui/controls/IconButton';
import { CenterDialog } from '~/ui/layer/CenterDialog';
import { keepPicture } from '~/ui/pictures/keepPicture';
import { QrCode } from '~/ui/pictures/QrCode';
import { useBusyAction } from '~/ui/useBusyAction';
import { useSaveSuccessToast } from '~/ui/useSaveSuccessToast';
import './ContactDialog.css';
import { drawSupportCode } from './drawSupportCode';

/** Brings the reader to our customer service in WeChat. */
export function ContactDialog({ visible, onClose }: { visible: boolean; onClose: () => void }) {
  const { t } = useTranslation();
  const { busyId, run } = useBusyAction();
  const isSaving = busyId !== null;
  const praise = useSaveSuccessToast({ contentKey: 'RechargeContactSaveSuccess' });
  const complain = useSaveSuccessToast({ contentKey: 'RechargeContactSaveFailed', icon: 'fail' });
  const keep = async () =>
    keepPicture((await drawSupportCode()).toDataURL('image/png'), 'orvex-customer-service.png');
  const save = () => void run('save', keep, { onSuccess: praise, onError: complain });

  return (
    <CenterDialog
      label={t('RechargeContactDialogTitle')}
      visible={visible}
      onClose={onClose}
      closesBeside
      popupClassName="orvex-contact-popup"
      className="orvex-recharge-contact-dialog"
    >
      <IconButton
        className="orvex-recharge-contact-dialog__close"
        icon="close"
        label={t('RechargeContactClose')}
        onClick={onClose}
      />
      <h2>{t('RechargeContactDialogTitle')}</h2>
      <p>{t('RechargeContactDialogDesc')}</p>
      <QrCode text={CUSTOMER_SERVICE_LINK} label={t('RechargeContactDialogTitle')} size={200} />
      <Button kind="filled" isBusy={isSaving} onClick={save}>
        {t(isSaving ? 'RechargeProcessing' : 'RechargeContactSave')}
      </Button>
    </CenterDialog>
  );
}
