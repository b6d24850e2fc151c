import { type FormEvent, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { sendTyped } from '~/app/net/typedTexts';
import { useTypedText } from '~/app/net/useTypedText';
import { Button } from '~/ui/controls/Button';
import { TextArea } from '~/ui/controls/TextArea';
import { HeaderPage } from '~/ui/header/HeaderPage';
import { BackIcon } from '~/ui/header/headerIcons';
import { showToast } from '~/ui/showToast';
import { useBusyAction } from '~/ui/useBusyAction';
import { encodeSchedule, type TaskSchedule } from '../data/scheduleCodec';
import { createTaskOnce } from '../data/createTaskOnce';
import { deviceTimeZone } from '../data/wallClock';
import { findScheduleFault } from '../pickers/findScheduleFault';
import { FormField } from '~/ui/controls/FormField';
import { ScheduleFields } from '../pickers/ScheduleFields';
import './RecommendedTaskForm.css';

/** An example to start from; it runs every day. */
export interface RecommendedTaskPreset {
  /** The same in every language. */
  id: string;
  name: string;
  content: string;
  /** HH:mm */
  time: string;
}

interface RecommendedTaskFormProps {
  preset?: RecommendedTaskPreset;
  onClose: () => void;
  /** The task is there, whether or not the form still is. */
  onSuccess?: () => void;
  /** Takes a text for the chat. */
  onAskOrvex: (prompt: string) => void;
}

/** A task on one page. */
export function RecommendedTaskForm({ preset, onClose, onSuccess, onAskOrvex }: RecommendedTaskFormProps) {
  const { t } = useTranslation();
  const { busyId, run } = useBusyAction();
  const of = preset?.id ?? '';
  const fields = { name: `task name ${of}`, content: `task content ${of}` };
  const [name, setName] = useTypedText(fields.name, preset?.name);
  const [content, setContent] = useTypedText(fields.content, preset?.content);
  const [schedule, setSchedule] = useState<TaskSchedule>({
    type: 2,
    time: preset?.time ?? '09:00',
    date: '',
    days: [1],
    dates: [1],
    quarterPosition: 'START',
  });

  const save = (event: FormEvent) => {
    event.preventDefault();
    const [title, prompt] = [name.trim(), content.trim()];
    if (!title || !prompt) return;
    const timezone = deviceTimeZone();
    const fault = findScheduleFault(schedule, timezone);
    if (fault) {
      void showToast(fault, { icon: 'fail' });
      return;
    }
    const body = {
      title,
      prompt,
      status: 1,
      ...encodeSchedule({ timezone }, schedule, true),
      timezone,
      additionalKwargs: JSON.stringify({ selectedSkillIds: [] }),
    };
    const create = async () => {
      await sendTyped({ [fields.name]: name, [fields.content]: content }, () => createTaskOnce(body));
      onSuccess?.();
    };
    void run('save', create, {
      tell: () => void showToast(t('ScheduledTaskCreated'), { icon: 'success' }),
      onSuccess: onClose,
      onError: () => void showToast(t('ScheduledTaskSaveFailed'), { icon: 'fail' }),
    });
  };

  return (
    <HeaderPage
      title={t('CreateScheduledTask')}
      onBack={onClose}
      onLeftAction={onClose}
      leftActionIcon={<BackIcon className="route-app-header-icon" />}
      leftActionLabel={t('Cancel')}
    >
      <form className="recommended-task-form" onSubmit={save}>
        <p className="recommended-task-form__intro">{t('TaskRecommendFormIntro')}</p>
        {preset && <p className="recommended-task-form__hint">{t('TaskRecommendFormHint')}</p>}
        <FormField label={t('ScheduledTaskName')}>
          <input required maxLength={255} value={name} onChange={({ target }) => setName(target.value)} />
        </FormField>
        <FormField label={t('ScheduledTaskContent')}>
          <TextArea required rows={4} maxLength={2000} value={content} onChange={setContent} />
        </FormField>
        <ScheduleFields schedule={schedule} onChange={setSchedule} />
        <Button
          type="submit"
          kind="filled"
          isBusy={busyId !== null}
          className="recommended-task-form__action"
        >
          {t('TaskRecommendSave')}
        </Button>
        <Button
          className="recommended-task-form__action"
          onClick={() => onAskOrvex(`${t('TaskRecommendArrangePrompt')} ${content.trim()}`.trim())}
        >
          {t('TaskRecommendAskOrvex')}
        </Button>
      </form>
    </HeaderPage>
  );
}
