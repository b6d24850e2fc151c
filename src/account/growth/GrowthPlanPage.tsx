/*
 * Loads the growth plan and lays out its page, with the sheets that open over it. The plan object
 * is handed on to the parts that change something, while the loaded overview supplies tasks,
 * badges, draws and cards. Until that overview is ready, a load state with a retry stands in place
 * of the content.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { useOwnerKey } from '~/app/net/useOwnerKey';
import { Button } from '~/ui/controls/Button';
import { HeaderPage } from '~/ui/header/HeaderPage';
import { LoadState } from '~/ui/load/LoadState';
import { useScrollPlace } from '~/ui/useReturnState';
import { PageHero } from '../PageHero';
import { BadgeWallSheet } from './badges/BadgeWallSheet';
import { GrowthCalendar, showGrowthCalendar } from './calendar/GrowthCalendar';
import { YearActivitySheet } from './calendar/YearActivitySheet';
import { GrowthPlanInfo } from './GrowthPlanInfo';
import './GrowthPlanPage.css';
import type { GrowthOverview } from './growthRecords';
import { GrowthSummary } from './GrowthSummary';
import { NationalDayOffer } from './NationalDayOffer';
import { StreakRewardSheet } from './streak/StreakRewardSheet';
import { useStreakRedeem } from './streak/useStreakRedeem';
import { GrowthTasks } from './tasks/GrowthTasks';
import { type GrowthPlan, useGrowthPlan } from './useGrowthPlan';
import { WheelSheet } from './wheel/WheelSheet';

/**
 * The overview is passed beside the plan because the caller has already found it ready; the
 * content needs no check for missing data.
 */
interface GrowthPlanContentProps {
  plan: GrowthPlan;
  overview: GrowthOverview;
}

function GrowthPlanContent({ plan, overview }: GrowthPlanContentProps) {
  const { t } = useTranslation();
  // One value names the open sheet, so two can never be open together, and undefined means none.
  // The sheets stay rendered while closed and are told through `visible`; only the badge wall is
  // left out when there are no badges.
  const [sheet, setSheet] = useState<'rewards' | 'badges' | 'wheel' | 'year'>();
  // Shared by the calendar and the reward sheet, so a tier is redeemed the same way from either
  // place.
  const redeemStreakTier = useStreakRedeem(plan);
  // A failed refresh doesn't take the content away: the notice stands above what was loaded
  // before, and its button loads again.
  const { streak, refreshFailed } = plan;
  const { tasks, badges, wheel, lotteryChances, makeupCards } = overview;
  const closeSheet = () => setSheet(undefined);
  const openRewards = () => setSheet('rewards');
  return (
    <div className="growth-plan__content">
      <PageHero title={t('growthPlanPageTitle')} text={t('growthPlanSubtitle')} />
      <GrowthSummary
        streak={streak}
        chances={lotteryChances}
        onShowCalendar={showGrowthCalendar}
        onOpenRewards={openRewards}
        onOpenWheel={() => setSheet('wheel')}
      />
      {refreshFailed && (
        <div className="growth-plan__outdated" role="alert">
          <p>{t('growthPlanRefreshAfterSuccessFailed')}</p>
          <Button isSmall onClick={() => void plan.loadGrowthPlan()}>
            {t('growthPlanRetry')}
          </Button>
        </div>
      )}
      <NationalDayOffer />
      <GrowthTasks plan={plan} tasks={tasks} badges={badges} onOpenBadges={() => setSheet('badges')} />
      <GrowthCalendar
        plan={plan}
        makeupCards={makeupCards}
        onRedeemTier={redeemStreakTier}
        onOpenRewards={openRewards}
        onOpenYear={() => setSheet('year')}
      />
      <GrowthPlanInfo />
      <StreakRewardSheet
        visible={sheet === 'rewards'}
        onClose={closeSheet}
        plan={plan}
        onRedeemTier={redeemStreakTier}
      />
      {badges.length > 0 && (
        <BadgeWallSheet badges={badges} visible={sheet === 'badges'} onClose={closeSheet} />
      )}
      <WheelSheet
        plan={plan}
        wheel={wheel}
        chances={lotteryChances}
        visible={sheet === 'wheel'}
        onClose={closeSheet}
        onShowProgress={showGrowthCalendar}
      />
      <YearActivitySheet today={plan.today} visible={sheet === 'year'} onClose={closeSheet} />
    </div>
  );
}

/**
 * Keyed by the owner in GrowthPlanPage, so a change of owner mounts it anew: the plan's hook
 * starts over and an open sheet is forgotten.
 */
function OwnGrowthPlan() {
  const plan = useGrowthPlan();
  const { overview } = plan;
  if (overview.status === 'ready') return <GrowthPlanContent plan={plan} overview={overview.data} />;
  // Only a failure carries a reason; in other states LoadState gets undefined.
  const reason = overview.status === 'failed' ? overview.reason : undefined;
  const retry = () => void plan.loadGrowthPlan();
  return <LoadState of={{ status: overview.status, retry }} failed={reason} />;
}

/** Where coming back every day pays. */
export function GrowthPlanPage() {
  // The hooks written among the props below run on each render like this one, so none of them may
  // be moved behind a condition.
  const { t } = useTranslation();
  return (
    <HeaderPage
      title={t('growthPlanTitle')}
      onBack={useStepBack()}
      backgroundColor="var(--orvex-surface)"
      nativeMode="full"
      className="growth-plan"
      // Whoever comes back from a task finds the next one.
      bodyRef={useScrollPlace('growth plan')}
    >
      <OwnGrowthPlan key={useOwnerKey()} />
    </HeaderPage>
  );
}
