import { useTranslation } from 'react-i18next';
import { IconButton } from '~/ui/controls/IconButton';
import { Tabs } from '~/ui/controls/Tabs';
import type { TaskCentreSection } from './readArrival';
import './TaskCentreHeader.css';

const SECTIONS = ['scheduled', 'alert', 'notifications'] as const;

export const SECTION_TITLES: Record<TaskCentreSection, string> = {
  scheduled: 'ScheduledTasks',
  alert: 'AlertTaskListTitle',
  notifications: 'MyPageNotifications',
};

interface TaskCentreHeaderProps {
  section: TaskCentreSection;
  /** What screen readers call the way back; without it there is none. */
  backLabel?: string;
  onBack: () => void;
  onChoose: (section: TaskCentreSection) => void;
  onCreate: () => void;
}

/** The sections of the task centre, between the way back and the way to a new task. */
export function TaskCentreHeader({ section, backLabel, onBack, onChoose, onCreate }: TaskCentreHeaderProps) {
  const { t } = useTranslation();
  return (
    <header className="task-centre-header">
      <h1 className="orvex-unseen">{t('ScheduledTasksNav')}</h1>
      {backLabel && <IconButton icon="back" label={backLabel} onClick={onBack} />}
      <Tabs
        label={t('ScheduledTasksNav')}
        tabs={SECTIONS.map((id) => ({ id, label: t(SECTION_TITLES[id]) }))}
        chosen={section}
        onChoose={onChoose}
        className="task-centre-header__tabs"
      />
      <IconButton icon="add" label={t('CreateScheduledTask')} onClick={onCreate} />
    </header>
  );
}
