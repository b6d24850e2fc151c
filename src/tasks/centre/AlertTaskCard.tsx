import { useTranslation } from 'react-i18next';
import { IconButton } from '~/ui/controls/IconButton';
import { confirm } from '~/ui/confirm';
import { showToast } from '~/ui/showToast';
import { useBusyAction } from '~/ui/useBusyAction';
import { deleteAlertTask } from '../data/scheduledTaskApi';
import type { AlertTaskView } from '../data/toAlertTaskView';
import { TaskCard } from './TaskCard';

interface AlertTaskCardProps {
  alert: AlertTaskView;
  unread: number;
  onOpen: (tab?: 'records') => void;
  onDelete: () => void;
  /** It may be gone already. */
  onFailure: () => void;
}

export function AlertTaskCard({ alert, unread, onOpen, onDelete, onFailure }: AlertTaskCardProps) {
  const { t } = useTranslation();
  const { busyId, run } = useBusyAction();
  const remove = async () => {
    await deleteAlertTask(alert.id);
    onDelete();
  };
  const askAndRemove = () =>
    void run('delete', remove, {
      confirm: () =>
        confirm({
          title: t('AlertTaskDeleteTitle'),
          content: t('ConfirmDeleteAlertTaskContent'),
          cancelText: t('Cancel'),
          confirmText: t('AlertTaskDeleteTitle'),
          isDangerous: true,
        }),
      onError: () => {
        void showToast(t('ScheduledTaskSaveFailed'), { icon: 'fail' });
        onFailure();
      },
    });
  return (
    <TaskCard
      name={alert.name}
      code={alert.code}
      content={alert.content}
      tag={alert.conditionText}
      unread={unread}
      onOpen={() => onOpen()}
      onOpenRecords={() => onOpen('records')}
    >
      <IconButton
        icon="trash"
        label={t('AlertTaskDelete')}
        disabled={busyId !== null}
        onClick={askAndRemove}
      />
    </TaskCard>
  );
}
