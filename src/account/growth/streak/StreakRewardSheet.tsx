import { useTranslation } from 'react-i18next';
import { Button } from '~/ui/controls/Button';
import { LoadState } from '~/ui/load/LoadState';
import { GrowthSheet } from '../GrowthSheet';
import type { GrowthPlan } from '../useGrowthPlan';
import { describeStreakRewardItems } from './describeStreakRewardItems';
import './StreakRewardSheet.css';

interface StreakRewardSheetProps {
  visible: boolean;
  onClose: () => void;
  plan: GrowthPlan;
  onRedeemTier: (tier: number) => Promise<boolean>;
}

/** What the days in a row bring, tier by tier. */
export function StreakRewardSheet({ visible, onClose, plan, onRedeemTier }: StreakRewardSheetProps) {
  const { t } = useTranslation();
  const { activity, streak, canChangeMonth } = plan;
  const rewards = streak.streakRewards;
  return (
    <GrowthSheet title={t('growthPlanStreakDialogTitle')} visible={visible} onClose={onClose}>
      {!rewards.length && (
        <LoadState
          of={{ ...activity, retry: () => void plan.loadMonthActivity() }}
          failed={t('growthPlanActivityLoadFailed')}
          empty={t('growthPlanSummaryRewardIdle')}
        />
      )}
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
                  disabled={!canChangeMonth || status !== 'CLAIMABLE'}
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
