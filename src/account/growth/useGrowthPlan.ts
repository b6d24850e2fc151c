import { useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { showToast } from '~/ui/showToast';
import { useBusyAction } from '~/ui/useBusyAction';
import { useForgetPoints } from '../points/useForgetPoints';
import { type GrowthActionResult, GrowthPlanError } from './growthPlanApi';
import { streakFacts } from './streakFacts';
import { reasonOf, useGrowthRecords } from './useGrowthRecords';

interface MutationOptions<Result> {
  /** Answers false when nothing has changed, and nothing needs to be asked anew. */
  onResult?: (result: Result) => boolean;
  /** In place of a few words about the failure, and of a look at what it has left. */
  onError?: (failure: unknown) => void;
}

/** The records of the growth plan, and the one way to change them. */
export function useGrowthPlan() {
  const { t } = useTranslation();
  const records = useGrowthRecords();
  const { activity, refreshGrowthPlan } = records;
  const [refreshFailed, setRefreshFailed] = useState(false);
  // Taps come faster than drawings.
  const isOutdated = useRef(false);
  const { busyId, run } = useBusyAction();
  useForgetPoints();

  const markRefresh = (hasFailed: boolean) => {
    isOutdated.current = hasFailed;
    setRefreshFailed(hasFailed);
  };

  const loadGrowthPlan = async () => {
    if (await records.loadGrowthPlan()) markRefresh(false);
  };

  /** What nobody has answered may have been done all the same, or still be. */
  const refreshAfter = async (late?: Promise<unknown>) => {
    await Promise.allSettled([late]);
    await refreshGrowthPlan().catch(() => undefined);
  };

  /** Runs one write at a time, and shows what has become of it. Gives nothing when it failed or didn't begin. */
  const runGrowthMutation = async <Result>(
    key: string,
    action: () => Promise<Result>,
    { onResult, onError }: MutationOptions<Result> = {},
  ): Promise<Result | undefined> => {
    if (isOutdated.current) return undefined;
    let outcome: Result | undefined;
    let hasWorked = true;
    await run(key, action, {
      tell: (result) => {
        hasWorked = onResult?.(result) !== false;
      },
      onError: (failure) => {
        if (onError) {
          onError(failure);
          return;
        }
        void showToast(reasonOf(failure) || t('growthPlanActionFailed'), { icon: 'fail' });
        if (failure instanceof GrowthPlanError && !failure.serverResponded) void refreshAfter(failure.late);
      },
      onSuccess: async (result, isCurrent) => {
        if (hasWorked) {
          const hasFailed = await refreshGrowthPlan().then(
            () => false,
            () => true,
          );
          if (!isCurrent()) return;
          markRefresh(hasFailed);
          if (hasFailed) void showToast(t('growthPlanRefreshAfterSuccessFailed'));
        }
        outcome = result;
      },
    });
    return outcome;
  };

  /** Says what a claim or a restored day has come to. */
  const handleGrowthActionResult = ({ success, message }: GrowthActionResult): boolean => {
    if (!success) void showToast(message || t('growthPlanActionFailed'), { icon: 'fail' });
    else if (message) void showToast(message, { icon: 'success' });
    return success;
  };

  // What depends on the month waits for it.
  const actionsBlocked = activity.status !== 'ready';
  return {
    ...records,
    loadGrowthPlan,
    streak: streakFacts(activity.data),
    refreshFailed,
    /** Whose write runs; null when none does. */
    mutationKey: busyId,
    actionsBlocked,
    /** Whether a day can be restored or a streak redeemed now. */
    canChangeMonth: !actionsBlocked && !busyId && !refreshFailed,
    runGrowthMutation,
    handleGrowthActionResult,
  };
}

/** As the sections of the page get it. */
export type GrowthPlan = ReturnType<typeof useGrowthPlan>;
