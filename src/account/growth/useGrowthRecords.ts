import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { beijingNow } from '~/app/base/text/dateLib';
import { useAccountScopeGuard } from '~/app/net/useAccountScope';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { useLongAbsences } from '~/ui/useLongAbsences';
import { getGrowthActivity, getGrowthOverview } from './growthPlanApi';
import type { GrowthActivity, GrowthOverview } from './growthRecords';

type Overview =
  { status: 'loading' } | { status: 'failed'; reason: string } | { status: 'ready'; data: GrowthOverview };

/** The last answer stays while it is asked for again. */
interface MonthActivity {
  status: 'loading' | 'ready' | 'failed';
  data?: GrowthActivity;
}

const nothing = () => undefined;

export const reasonOf = (failure: unknown): string =>
  failure instanceof Error ? failure.message.trim() : '';

/** What the service knows of the reader's plan, and of this month. */
export function useGrowthRecords() {
  const { t } = useTranslation();
  // The day on which the page was opened, as the service counts days: its month stays until it is opened again.
  const [today] = useState(() => beijingNow().format('YYYY-MM-DD'));
  const month = today.slice(0, 7);
  const [overview, setOverview] = useState<Overview>({ status: 'loading' });
  const [activity, setActivity] = useState<MonthActivity>({ status: 'loading' });
  const answers = useRef({ asked: 0, shown: 0 });
  const { guard, revision } = useAccountScopeGuard(nothing);

  const loadMonthActivity = async (): Promise<void> => {
    const isLatest = guard('activity');
    setActivity(({ data }) => ({ status: 'loading', data }));
    try {
      const data = await getGrowthActivity({ month });
      if (isLatest()) setActivity({ status: 'ready', data });
    } catch {
      if (isLatest()) setActivity(({ data }) => ({ status: 'failed', data }));
    }
  };

  /** Several may be on their way: the one asked for last stands, whichever comes first. */
  const loadOverview = async (): Promise<void> => {
    const order = (answers.current.asked += 1);
    const isHere = guard(`overview ${order}`);
    const data = await getGrowthOverview();
    if (!isHere() || order < answers.current.shown) return;
    answers.current.shown = order;
    setOverview({ status: 'ready', data });
  };

  /** Empties the page, and asks for everything. True when it came. */
  const loadGrowthPlan = async (): Promise<boolean> => {
    const isLatest = guard('load');
    setOverview({ status: 'loading' });
    void loadMonthActivity();
    try {
      await loadOverview();
      return isLatest();
    } catch (failure) {
      if (isLatest())
        setOverview({ status: 'failed', reason: reasonOf(failure) || t('growthPlanLoadFailed') });
      return false;
    }
  };

  /** Asks for everything behind what is shown. Rejects when the plan itself doesn't come. */
  const refreshGrowthPlan = async (): Promise<void> => {
    await Promise.all([loadOverview(), loadMonthActivity()]);
  };

  const load = useEffectEvent(() => void loadGrowthPlan());
  useEffect(() => load(), [revision]);

  // Names come in the reader's language, and a page stays open for days.
  const edition = `${useAppLanguage()} ${useLongAbsences()}`;
  const [firstEdition] = useState(edition);
  const refresh = useEffectEvent(() => void refreshGrowthPlan().catch(nothing));
  useEffect(() => {
    if (edition !== firstEdition) refresh();
  }, [edition, firstEdition]);

  return {
    today,
    /** YYYY-MM */
    month,
    overview,
    activity,
    loadGrowthPlan,
    loadMonthActivity,
    refreshGrowthPlan,
  };
}
