import { useTranslation } from 'react-i18next';
import { StatusPanel } from '~/ui/StatusPanel';

interface TaskListFailureProps {
  onRetry: () => void;
  /** The way to the list, from elsewhere. */
  onBack?: () => void;
}

export function TaskListFailure({ onRetry, onBack }: TaskListFailureProps) {
  const { t } = useTranslation();
  const back = onBack && { label: t('ScheduledTaskBackToList'), onClick: onBack };
  return (
    <StatusPanel
      role="alert"
      title={t('ScheduledTaskListLoadFailed')}
      actions={[...(back ? [back] : []), { label: t('Retry'), onClick: onRetry, primary: true }]}
    />
  );
}
