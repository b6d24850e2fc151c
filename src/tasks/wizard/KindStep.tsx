import { useTranslation } from 'react-i18next';
import { ListRow } from '~/ui/controls/ListRow';
import { Icon } from '~/ui/icons/Icon';
import './KindStep.css';
import type { TaskCreateType } from './WizardTask';

/** First of all: run a skill, or something of one's own? */
export function KindStep({ onChoose }: { onChoose: (type: TaskCreateType) => void }) {
  const { t } = useTranslation();
  return (
    <>
      <ListRow
        className="orvex-task-wizard__kind"
        picture={<Icon name="skill" />}
        title={t('ScheduledTaskWizardTypeSkill')}
        description={t('ScheduledTaskWizardTypeSkillDesc')}
        value={<Icon name="next" size={18} />}
        onClick={() => onChoose('skill')}
      />
      <ListRow
        className="orvex-task-wizard__kind"
        picture={<Icon name="keyboard" />}
        title={t('ScheduledTaskWizardTypeCustom')}
        description={t('ScheduledTaskWizardTypeCustomDesc')}
        value={<Icon name="next" size={18} />}
        onClick={() => onChoose('custom')}
      />
    </>
  );
}
