import { useTranslation } from 'react-i18next';
import { showToast } from '~/ui/showToast';
import { type GrowthRedeemResult, redeemStreakTiers } from '../growthPlanApi';
import type { GrowthPlan } from '../useGrowthPlan';

/** Redeems a tier of this month; true when all of it was. */
export function useStreakRedeem(plan: GrowthPlan) {
  const { t } = useTranslation();

  const handleStreakRedeemResult = ({ success, message, isPartial }: GrowthRedeemResult): boolean => {
    if (success) {
      if (message) void showToast(message, { icon: 'success' });
      return true;
    }
    void showToast(message || t('growthPlanActionFailed'), isPartial ? {} : { icon: 'fail' });
    return isPartial;
  };

  return async (tier: number): Promise<boolean> => {
    if (plan.actionsBlocked) return false;
    const result = await plan.runGrowthMutation(
      `streak:${tier}`,
      () => redeemStreakTiers(plan.month, [tier]),
      { onResult: handleStreakRedeemResult },
    );
    return !!result?.success;
  };
}
