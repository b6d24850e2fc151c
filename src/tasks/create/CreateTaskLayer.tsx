import { type ComponentProps } from 'react';
import { useTranslation } from 'react-i18next';
import { useModal } from '~/ui/layer/useModal';
import './CreateTaskLayer.css';
import { RecommendedTaskForm } from './RecommendedTaskForm';

/** The form over the list that it adds to. */
export function CreateTaskLayer(form: ComponentProps<typeof RecommendedTaskForm>) {
  const { t } = useTranslation();
  const modal = useModal({ label: t('CreateScheduledTask'), onClose: form.onClose });
  return (
    <div {...modal} className="create-task-layer">
      <RecommendedTaskForm {...form} />
    </div>
  );
}
