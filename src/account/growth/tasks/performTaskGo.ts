import type { Dispatch } from '@reduxjs/toolkit';
import { assetsActions } from '~/chat/engine/store/assetsSlice';
import { recordOf } from '~/app/base/records/read';
import { acceptGrowthTask } from '../growthPlanApi';
import { type GrowthTask, isManualTaskPending } from '../growthRecords';
import { navigateToGrowthTarget } from '../growthTaskLink';

interface GoStep {
  navigate: (path: string) => void;
  dispatch: Dispatch;
  /** Whether the reader and the page are still there. */
  isCurrent: () => boolean;
  onAccepted: () => void;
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
    // Where the service has no such call, it begins the task by itself.
    const isAccepted = await acceptGrowthTask(task.taskCode).catch((failure: unknown) => {
      const { response } = recordOf(failure);
      if (response !== 404 && recordOf(response).statusCode !== 404) throw failure;
    });
    if (!isCurrent()) return false;
    if (isAccepted) onAccepted();
  }
  return navigateToGrowthTarget(task.action ?? '', {
    navigate,
    selectAssetsTab: (tab) => dispatch(assetsActions.setActiveAssetsTab(tab)),
  });
}
