import { useTranslation } from 'react-i18next';
import { TextArea } from '~/ui/controls/TextArea';
import type { AlertTaskView } from '../data/toAlertTaskView';
import { FormField } from '~/ui/controls/FormField';
import './TaskDetails.css';

/** Alerts are made and changed in the chat; here one sees what they do. */
export function AlertDetails({ alert }: { alert: AlertTaskView }) {
  const { t } = useTranslation();
  return (
    <div className="context-task-form">
      <FormField label={t('ScheduledTaskName')}>
        <input disabled value={alert.name} />
      </FormField>
      <FormField label={t('ScheduledTaskContent')}>
        <TextArea disabled rows={4} maxLength={2000} value={alert.content} onChange={() => undefined} />
      </FormField>
      <FormField label={t('AlertTaskTriggerCondition')}>
        <output className="context-task-form__condition">{alert.conditionText}</output>
      </FormField>
    </div>
  );
}
