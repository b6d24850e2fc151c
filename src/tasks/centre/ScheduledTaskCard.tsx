import { useTranslation } from 'react-i18next';
import { IconButton } from '~/ui/controls/IconButton';
import { Switch } from '~/ui/controls/Switch';
import { confirm } from '~/ui/confirm';
import { showToast } from '~/ui/showToast';
import { useBusyAction } from '~/ui/useBusyAction';
import { changeScheduledTask } from '../data/changeScheduledTask';
import type { ScheduledTaskView } from '../data/scheduledTaskMapping';
import type { ScheduledTask } from '../data/scheduledTaskRecords';
import { scheduleText } from '../data/scheduleText';
import { foreignZone } from '../data/wallClock';
import { findTaskFault } from '../pickers/findScheduleFault';
import { TaskCard } from './TaskCard';

const [ACTIVE, PAUSED, DELETED] = [1, 2, 3];

/** It would be switched on and never run. */
class NeverRuns extends Error {}

interface ScheduledTaskCardProps {
  task: ScheduledTaskView;
  unread: number;
  onOpen: (tab?: 'records') => void;
  onChange: (changed: ScheduledTask) => void;
  /** The task may be another one by now, or gone. */
  onFailure: () => void;
}

export function ScheduledTaskCard({ task, unread, onOpen, onChange, onFailure }: ScheduledTaskCardProps) {
  const { t } = useTranslation();
  const { busyId, run } = useBusyAction();
  const { id, name, content } = task;
  const isActive = task.status === 'active';

  const askToDelete = () =>
    confirm({
      title: t('ScheduledTaskDeleteTitle'),
      content: t('ConfirmDeleteScheduledTaskContent'),
      cancelText: t('Cancel'),
      confirmText: t('ScheduledTaskDeleteTitle'),
      isDangerous: true,
    });
  const changeStatus = (status: number) => {
    const change = async () => {
      const changed = await changeScheduledTask(id, (current) => {
        const fault = status === ACTIVE && findTaskFault(current);
        if (fault) throw new NeverRuns(fault);
        return { status };
      });
      // Also when the card has gone by now: the list is still there.
      onChange(changed);
    };
    void run('status', change, {
      confirm: status === DELETED ? askToDelete : undefined,
      onError: (error, isCurrent) => {
        const isOver = error instanceof NeverRuns;
        const text = isOver ? error.message : t('ScheduledTaskSaveFailed');
        void showToast(text, { icon: 'fail', duration: 2000 });
        onFailure();
        // There is the field for another time.
        if (isOver && isCurrent()) onOpen();
      },
    });
  };

  return (
    <TaskCard
      name={name}
      content={content}
      tag={scheduleText(task) + foreignZone(task.raw.timezone)}
      unread={unread}
      onOpen={() => onOpen()}
      onOpenRecords={() => onOpen('records')}
    >
      <IconButton
        icon="trash"
        label={t('ScheduledTaskDelete')}
        disabled={busyId !== null}
        onClick={() => changeStatus(DELETED)}
      />
      <Switch
        isOn={isActive}
        label={t(isActive ? 'ScheduledTaskPause' : 'ScheduledTaskResume')}
        disabled={busyId !== null}
        onChange={() => changeStatus(isActive ? PAUSED : ACTIVE)}
      />
    </TaskCard>
  );
}
