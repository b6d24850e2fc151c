import { useTranslation } from 'react-i18next';
import { Button } from '~/ui/controls/Button';
import type { GrowthStreakReward } from '../growthRecords';
import { GrowthSheet } from '../GrowthSheet';
import { describeStreakRewardItems } from './describeStreakRewardItems';
import './StreakRewardSheet.css';

interface StreakRewardSheetProps {
  visible: boolean;
  onClose: () => void;
  rewards: GrowthStreakReward[];
  /** Nothing can be redeemed now. */
  pending: boolean;
  onRedeemTier: (tier: number) => Promise<boolean>;
}

/** What the days in a row bring, tier by tier. */
export function StreakRewardSheet({
  visible,
  onClose,
  rewards,
  pending,
  onRedeemTier,
}: StreakRewardSheetProps) {
  const { t } = useTranslation();
  return (
    <GrowthSheet title={t('growthPlanStreakDialogTitle')} visible={visible} onClose={onClose}>
      {!rewards.length && <p className="streak-rewards__none">{t('growthPlanSummaryRewardIdle')}</p>}
      <ul className="streak-rewards">
        {rewards.map((reward) => {
          const { consecutiveDays: tier, status } = reward;
          return (
            <li key={tier}>
              <div>
                <h3>{t('growthPlanStreakTier', { days: tier })}</h3>
                <p>{describeStreakRewardItems(reward, 'sheet', t).join(' · ')}</p>
              </div>
              {status === 'CLAIMED' ? (
                <span className="streak-rewards__claimed">{t('growthPlanStreakDialogClaimed')}</span>
              ) : (
                <Button
                  kind={status === 'CLAIMABLE' ? 'filled' : 'plain'}
                  isSmall
                  disabled={pending || status !== 'CLAIMABLE'}
                  onClick={() => void onRedeemTier(tier)}
                >
                  {t('growthPlanStreakDialogRedeem')}
                </Button>
              )}
            </li>
          );
        })}
      </ul>
    </GrowthSheet>
  );
}
