import { useTranslation } from 'react-i18next';
import { IconButton } from '~/ui/controls/IconButton';
import { Switch } from '~/ui/controls/Switch';
import { confirm } from '~/ui/confirm';
import { showToast } from '~/ui/showToast';
import { useBusyAction } from '~/ui/useBusyAction';
import { updateScheduledTask } from '../data/scheduledTaskApi';
import { type ScheduledTaskView, toTaskUpdate } from '../data/scheduledTaskMapping';
import { scheduleText } from '../data/scheduleText';
import { TaskCard } from './TaskCard';

const [ACTIVE, PAUSED, DELETED] = [1, 2, 3];

interface ScheduledTaskCardProps {
  task: ScheduledTaskView;
  unread: number;
  onOpen: (tab?: 'records') => void;
  onStatusChange: (status: number) => void;
}

export function ScheduledTaskCard({ task, unread, onOpen, onStatusChange }: ScheduledTaskCardProps) {
  const { t } = useTranslation();
  const { busyId, run } = useBusyAction();
  const { name, content, raw } = task;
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
      await updateScheduledTask(toTaskUpdate(raw, { status }));
      // Also when the card has gone by now: the list is still there.
      onStatusChange(status);
    };
    void run('status', change, {
      confirm: status === DELETED ? askToDelete : undefined,
      onError: () => void showToast(t('ScheduledTaskSaveFailed'), { icon: 'fail', duration: 2000 }),
    });
  };

  return (
    <TaskCard
      name={name}
      content={content}
      tag={scheduleText(task)}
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
