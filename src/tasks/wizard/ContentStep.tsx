import { useTranslation } from 'react-i18next';
import { TextArea } from '~/ui/controls/TextArea';
import type { ScheduledTaskForm } from '../data/scheduledTaskMapping';
import { skillUsingPrompt } from '../data/skillPrompt';
import { FormField } from '~/ui/controls/FormField';
import './ContentStep.css';

interface ContentStepProps {
  form: ScheduledTaskForm;
  /** A skill knows what to do; one may say more, but needn't. */
  skillName?: string;
  onChange: (values: Partial<ScheduledTaskForm>) => void;
}

export function ContentStep({ form, skillName, onChange }: ContentStepProps) {
  const { t } = useTranslation();
  const isCustom = skillName === undefined;
  return (
    <>
      {isCustom && (
        <FormField label={t('ScheduledTaskName')}>
          <input
            maxLength={255}
            placeholder={t('ScheduledTaskNamePlaceholder')}
            value={form.name}
            onChange={({ target }) => onChange({ name: target.value })}
          />
        </FormField>
      )}
      <FormField label={t('ScheduledTaskContent')}>
        <TextArea
          rows={3}
          maxLength={2000}
          placeholder={t(
            isCustom ? 'ScheduledTaskContentPlaceholder' : 'ScheduledTaskWizardSkillContentPlaceholder',
          )}
          value={form.content}
          onChange={(content) => onChange({ content })}
        />
      </FormField>
      {skillName && <p className="orvex-task-wizard__hint">{skillUsingPrompt(skillName)}</p>}
    </>
  );
}
