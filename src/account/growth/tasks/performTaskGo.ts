import type { Dispatch } from '@reduxjs/toolkit';
import { recordOf } from '~/app/base/records/read';
import { assetsActions } from '~/chat/engine/store/assetsSlice';
import { acceptGrowthTask, GrowthPlanError } from '../growthPlanApi';
import { type GrowthTask, isManualTaskPending } from '../growthRecords';
import { navigateToGrowthTarget } from '../growthTaskLink';

interface GoStep {
  navigate: (path: string) => void;
  dispatch: Dispatch;
  /** Whether the reader and the page are still there. */
  isCurrent: () => boolean;
  onAccepted: () => void;
}

/** False where the service has no such call: the way to the task is open all the same. */
async function accept({ taskCode }: GrowthTask): Promise<boolean> {
  try {
    await acceptGrowthTask(taskCode);
    return true;
  } catch (failure) {
    if (failure instanceof GrowthPlanError && recordOf(failure.response).statusCode === 404) return false;
    throw failure;
  }
}

/**
 * Leads to where a task is done; a task that doesn't begin by itself is begun first, or else nobody is led away. True
 * when the phone shows that place in another page.
 */
export async function performTaskGo(
  task: GrowthTask,
  { navigate, dispatch, isCurrent, onAccepted }: GoStep,
): Promise<boolean> {
  if (isManualTaskPending(task)) {
    const isAccepted = await accept(task);
    if (!isCurrent()) return false;
    if (isAccepted) onAccepted();
  }
  return navigateToGrowthTarget(task.action ?? '', {
    navigate,
    selectAssetsTab: (tab) => dispatch(assetsActions.setActiveAssetsTab(tab)),
  });
}
