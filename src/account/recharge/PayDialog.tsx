import { useTranslation } from 'react-i18next';
import { Button } from '~/ui/controls/Button';
import { CenterDialog } from '~/ui/layer/CenterDialog';
import { Spinner } from '~/ui/Spinner';
import type { PaymentStage } from './followPayment';
import './PayDialog.css';

const WORDS: Record<PaymentStage, readonly [title: string, hint: string]> = {
  waiting: ['RechargePaymentWaiting', 'RechargePaymentWaitingHint'],
  processing: ['RechargePaymentProcessing', 'RechargePaymentProcessingHint'],
  success: ['RechargePaymentSuccess', 'RechargePaymentSuccessHint'],
  failed: ['RechargePaymentFailedTitle', 'RechargePaymentFailedHint'],
  timeout: ['RechargePaymentTimeoutTitle', 'RechargePaymentTimeoutHint'],
};

interface PayDialogProps {
  stage: PaymentStage | undefined;
  waitMinutes: number;
  onClose: () => void;
  onCheckPoints: () => void;
}

function Mark({ stage }: { stage: PaymentStage }) {
  if (stage === 'waiting' || stage === 'processing') return <Spinner />;
  const hasPaid = stage === 'success';
  return (
    <span className={`orvex-pay-dialog__mark${hasPaid ? ' is-paid' : ''}`} aria-hidden>
      {hasPaid ? '✓' : '×'}
    </span>
  );
}

/** How the payment of an order stands, from its making to its outcome. */
export function PayDialog({ stage, waitMinutes, onClose, onCheckPoints }: PayDialogProps) {
  const { t } = useTranslation();
  const [title, hint] = WORDS[stage ?? 'waiting'];
  return (
    <CenterDialog
      label={t('UpgradeSubscription')}
      visible={!!stage}
      onClose={onClose}
      closesBeside
      popupClassName="orvex-pay-popup"
      className="orvex-pay-dialog"
    >
      <Mark stage={stage ?? 'waiting'} />
      <div role="status">
        <h2>{t(title)}</h2>
        <p>{t(hint, { minutes: waitMinutes })}</p>
      </div>
      {stage === 'success' && <Button onClick={onCheckPoints}>{t('RechargeCheckPoints')}</Button>}
      {(stage === 'failed' || stage === 'timeout') && (
        <Button kind="filled" onClick={onClose}>
          {t('RechargePaymentRetry')}
        </Button>
      )}
    </CenterDialog>
  );
}
