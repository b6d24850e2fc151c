import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { Button } from '~/ui/controls/Button';
import { CenterDialog } from '~/ui/layer/CenterDialog';
import './SubscribeDialog.css';

interface SubscribeDialogProps {
  visible: boolean;
  isBusy: boolean;
  onConfirm: () => void;
  onClose: () => void;
}

/** The last question before a membership begins. */
export function SubscribeDialog({ visible, isBusy, onConfirm, onClose }: SubscribeDialogProps) {
  const { t } = useTranslation();
  const navigate = useNavigate();
  return (
    <CenterDialog
      label={t('SubscriptionConfirmTitle')}
      visible={visible}
      onClose={onClose}
      closesBeside
      popupClassName="subscribe-popup"
      className="subscribe-dialog"
    >
      <h2>{t('SubscriptionConfirmTitle')}</h2>
      <p>
        {t('SubscriptionAgreementPrefix')}
        <button type="button" onClick={() => void navigate('/personalCenter/subscription/agreement')}>
          {t('SubscriptionAgreementLink')}
        </button>
      </p>
      <div className="subscribe-dialog__buttons">
        <Button onClick={onClose}>{t('Cancel')}</Button>
        <Button kind="filled" isBusy={isBusy} onClick={onConfirm}>
          {t('SubscriptionAgreeAndContinue')}
        </Button>
      </div>
    </CenterDialog>
  );
}
