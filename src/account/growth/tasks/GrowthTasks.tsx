import { useTranslation } from 'react-i18next';
import { Card } from '~/ui/cards/Card';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import { claimGrowthTask } from '../growthPlanApi';
import type { GrowthBadge, GrowthTask } from '../growthRecords';
import type { GrowthPlan } from '../useGrowthPlan';
import { GrowthTaskRow } from './GrowthTaskRow';
import './GrowthTasks.css';
import { useTaskGo } from './useTaskGo';

interface GrowthTasksProps {
  plan: GrowthPlan;
  tasks: GrowthTask[];
  badges: GrowthBadge[];
  onOpenBadges: () => void;
}

/** What one can do for points and badges; what has been claimed stands last. */
export function GrowthTasks({ plan, tasks, badges, onOpenBadges }: GrowthTasksProps) {
  const { t } = useTranslation();
  const { mutationKey, refreshFailed, runGrowthMutation, handleGrowthActionResult } = plan;
  const { pendingGoTasks, goToTask } = useTaskGo(plan.refreshGrowthPlan);
  const rows = [...tasks].sort((a, b) => Number(a.status === 2) - Number(b.status === 2));
  const keyOf = ({ taskCode }: GrowthTask) => `task:${taskCode}`;
  const claimTask = (task: GrowthTask) =>
    void runGrowthMutation(keyOf(task), () => claimGrowthTask(task.taskCode), {
      onResult: handleGrowthActionResult,
    });
  return (
    <Card>
      <SectionHeader
        title={t('growthPlanTasks')}
        hint={`${t('growthPlanTaskCount', { count: tasks.length })} · ${t('growthPlanTaskFilterHint')}`}
        more={
          badges.length
            ? {
                label: t('growthPlanTaskBadgeEntry', { count: badges.filter(({ owned }) => owned).length }),
                onClick: onOpenBadges,
              }
            : undefined
        }
      />
      <ul className="growth-tasks">
        {rows.map((task) => (
          <GrowthTaskRow
            key={task.taskCode}
            task={task}
            isClaiming={mutationKey === keyOf(task)}
            canClaim={!mutationKey && !refreshFailed}
            isGoing={pendingGoTasks.has(task.taskCode)}
            onClaim={() => claimTask(task)}
            onGo={() => void goToTask(task)}
          />
        ))}
      </ul>
    </Card>
  );
}
