import { useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch } from 'react-redux';
import { useNavigate } from 'react-router';
import { useLatest } from '~/app/net/useLatest';
import { showToast } from '~/ui/showToast';
import { useReturn } from '~/ui/useReturn';
import type { GrowthTask } from '../growthRecords';
import { reasonOf } from '../useGrowthRecords';
import { performTaskGo } from './performTaskGo';

/** Leads to tasks, each once at a time. `refresh` brings what has changed meanwhile. */
export function useTaskGo(refresh: () => Promise<void>) {
  const { t } = useTranslation();
  const navigate = useNavigate();
  const dispatch = useDispatch();
  const latest = useLatest();
  // Taps come faster than drawings.
  const running = useRef(new Set<string>());
  const [pendingGoTasks, setPendingGoTasks] = useState<ReadonlySet<string>>(new Set());
  const isElsewhere = useRef(false);
  const refreshQuietly = () => void refresh().catch(() => undefined);

  useReturn(() => {
    if (isElsewhere.current) refreshQuietly();
    isElsewhere.current = false;
  });

  const goToTask = async (task: GrowthTask): Promise<void> => {
    const { taskCode } = task;
    if (running.current.has(taskCode)) return;
    const isCurrent = latest(`go:${taskCode}`);
    const show = () => setPendingGoTasks(new Set(running.current));
    running.current.add(taskCode);
    show();
    try {
      isElsewhere.current = await performTaskGo(task, {
        navigate: (path) => void navigate(path),
        dispatch,
        isCurrent,
        onAccepted: refreshQuietly,
      });
    } catch (failure) {
      if (isCurrent()) void showToast(reasonOf(failure) || t('growthPlanActionFailed'), { icon: 'fail' });
    } finally {
      running.current.delete(taskCode);
      if (isCurrent()) show();
    }
  };
  return { pendingGoTasks, goToTask };
}
