import { useTranslation } from 'react-i18next';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { useOwnerKey } from '~/app/net/useOwnerKey';
import { Button } from '~/ui/controls/Button';
import { HeaderPage } from '~/ui/header/HeaderPage';
import { LoadState } from '~/ui/load/LoadState';
import { GrowthPlanInfo } from './GrowthPlanInfo';
import './GrowthPlanPage.css';
import { GrowthSummary } from './GrowthSummary';
import { NationalDayOffer } from './NationalDayOffer';
import { GrowthTasks } from './tasks/GrowthTasks';
import { useGrowthPlan } from './useGrowthPlan';

function OwnGrowthPlan() {
  const { t } = useTranslation();
  const plan = useGrowthPlan();
  const { overview, streak, refreshFailed } = plan;
  const retry = () => void plan.loadGrowthPlan();
  if (overview.status !== 'ready') {
    const reason = overview.status === 'failed' ? overview.reason : undefined;
    return <LoadState of={{ status: overview.status, retry }} failed={reason} />;
  }

  const { tasks, badges, lotteryChances } = overview.data;
  return (
    <div className="growth-plan__content">
      <header className="growth-plan__hero">
        <h1>{t('growthPlanPageTitle')}</h1>
        <p>{t('growthPlanSubtitle')}</p>
      </header>
      <GrowthSummary streak={streak} chances={lotteryChances} />
      {refreshFailed && (
        <div className="growth-plan__outdated" role="alert">
          <p>{t('growthPlanRefreshAfterSuccessFailed')}</p>
          <Button isSmall onClick={retry}>
            {t('growthPlanRetry')}
          </Button>
        </div>
      )}
      <NationalDayOffer />
      <GrowthTasks plan={plan} tasks={tasks} badges={badges} />
      <GrowthPlanInfo />
    </div>
  );
}

/** Where coming back every day pays. */
export function GrowthPlanPage() {
  const { t } = useTranslation();
  return (
    <HeaderPage
      title={t('growthPlanTitle')}
      onBack={useStepBack()}
      backgroundColor="var(--orvex-surface)"
      nativeMode="full"
      className="growth-plan"
    >
      <OwnGrowthPlan key={useOwnerKey()} />
    </HeaderPage>
  );
}
