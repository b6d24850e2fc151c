import { useTranslation } from 'react-i18next';
import { RewardCard } from '~/tasks/onboarding/RewardCard';
import { CenterDialog } from '~/ui/layer/CenterDialog';

interface NewbieRewardDialogProps {
  visible: boolean;
  onAction: () => void;
  onClose: () => void;
}

/** Congratulates a newcomer on his points, over the page. */
export function NewbieRewardDialog({ visible, onAction, onClose }: NewbieRewardDialogProps) {
  const { t } = useTranslation();
  return (
    <CenterDialog
      popupClassName="orvex-newbie-reward"
      label={t('onboardingRewardTitle')}
      visible={visible}
      onClose={onClose}
      closesBeside
    >
      <RewardCard onAction={onAction} />
    </CenterDialog>
  );
}
