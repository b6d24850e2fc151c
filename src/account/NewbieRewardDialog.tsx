import { CenterPopup } from 'antd-mobile';
import { useTranslation } from 'react-i18next';
import { RewardCard } from '~/tasks/onboarding/RewardCard';

interface NewbieRewardDialogProps {
  visible: boolean;
  onAction: () => void;
  onClose: () => void;
}

/** Congratulates a newcomer on his points, over the page. */
export function NewbieRewardDialog({ visible, onAction, onClose }: NewbieRewardDialogProps) {
  const { t } = useTranslation();
  return (
    <CenterPopup
      className="orvex-newbie-reward"
      visible={visible}
      onMaskClick={onClose}
      destroyOnClose
      role="dialog"
      aria-label={t('onboardingRewardTitle')}
    >
      <RewardCard onAction={onAction} />
    </CenterPopup>
  );
}
