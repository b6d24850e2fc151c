import { useEffect } from 'react';
import { watchReturn } from '~/app/host/page/watchReturn';
import { currentWorkIdentity } from '../data/requests/workIdentity';
import { useWorkBlocked, useWorkUserId } from '../data/scope/workScope';
import { completionViewedStore } from '../start/completionViewedStore';
import { projectCompletionSummary } from '../start/projectCompletionSummary';
import type { ProjectData } from './useProjectData';

/** Who sees the page of a finished project knows that it is finished. */
export function useCompletionViewed({ project, ledger }: ProjectData, isShown: boolean): void {
  const userId = useWorkUserId();
  const isBlocked = useWorkBlocked();
  const isSettled = isShown && !project.error && !ledger.error;
  const summary =
    isSettled && project.data && ledger.data
      ? projectCompletionSummary(project.data, ledger.data)
      : undefined;
  const key = JSON.stringify(summary);
  useEffect(() => {
    if (!key || isBlocked || !userId) return undefined;
    const { signal } = currentWorkIdentity();
    const record = () => {
      if (!document.hidden && !signal.aborted) completionViewedStore.record(userId, JSON.parse(key));
    };
    record();
    return watchReturn(record);
  }, [key, isBlocked, userId]);
}
