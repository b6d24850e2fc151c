import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { recordOf, textOf } from '~/app/base/records/read';
import { Button } from '~/ui/controls/Button';
import { TextArea } from '~/ui/controls/TextArea';
import { showToast } from '~/ui/showToast';
import { useBusyAction } from '~/ui/useBusyAction';
import { changeScheduledTask } from '../data/changeScheduledTask';
import { encodeSchedule, readSchedule, type TaskSchedule } from '../data/scheduleCodec';
import { runScheduledTaskNow } from '../data/scheduledTaskApi';
import { type ScheduledTaskView, toScheduledTaskForm } from '../data/scheduledTaskMapping';
import { DEFAULT_TIME_ZONE, type ScheduledTask } from '../data/scheduledTaskRecords';
import { findScheduleFault, findTaskFault } from '../pickers/findScheduleFault';
import { FormField } from '~/ui/controls/FormField';
import { ScheduleFields } from '../pickers/ScheduleFields';
import './TaskDetails.css';

/** What the service has said about a refusal. */
function refusalText(error: unknown): string {
  const reply = recordOf(recordOf(error).responseData);
  return textOf(reply.message) || textOf(reply.error);
}

interface ScheduledTaskDetailsProps {
  task: ScheduledTaskView;
  onSave: (task: ScheduledTaskView) => void;
}

export function ScheduledTaskDetails({ task, onSave }: ScheduledTaskDetailsProps) {
  const { t } = useTranslation();
  const { busyId, run } = useBusyAction();
  const { raw } = task;
  const [name, setName] = useState(task.name);
  const [content, setContent] = useState(task.content);
  const [schedule, setSchedule] = useState(() => readSchedule(raw));
  const [isRescheduled, setIsRescheduled] = useState(false);
  const isBusy = busyId !== null;
  const jobId = Number(raw.xxlJobId);
  const canRun = Number.isSafeInteger(jobId) && jobId > 0;

  const reschedule = (next: TaskSchedule) => {
    if (next === schedule) return;
    setSchedule(next);
    setIsRescheduled(true);
  };
  const save = () => {
    const prompt = content.trim();
    const fault = prompt
      ? isRescheduled && schedule && findScheduleFault(schedule, raw.timezone || DEFAULT_TIME_ZONE)
      : t('ScheduledTaskContentRequired');
    if (fault) {
      void showToast(fault);
      return;
    }
    const changesTo = (current: ScheduledTask): Partial<ScheduledTask> => ({
      ...(name !== task.name && { title: name.trim() }),
      ...(content !== task.content && { prompt }),
      ...encodeSchedule(current, schedule, isRescheduled),
      // The service pauses a single task once it has run; a new date is meant to count.
      ...(isRescheduled && Number(current.type) === 1 && findTaskFault(current) && { status: 1 }),
    });
    void run('save', () => changeScheduledTask(raw.id, changesTo), {
      tell: () => void showToast(t('ScheduledTaskUpdated'), { icon: 'success' }),
      onSuccess: (changed) => {
        const saved = toScheduledTaskForm(changed);
        setName(saved.name);
        setContent(saved.content);
        setSchedule(readSchedule(changed));
        setIsRescheduled(false);
        onSave(saved);
      },
      onError: () => void showToast(t('ScheduledTaskSaveFailed'), { icon: 'fail' }),
    });
  };
  const runNow = () =>
    void run('run', () => runScheduledTaskNow(jobId), {
      tell: () => void showToast(t('TaskRunRequested')),
      onError: (error) => void showToast(refusalText(error) || t('TaskRunFailed'), { icon: 'fail' }),
    });

  return (
    <div className="context-task-form">
      <FormField label={t('ScheduledTaskName')}>
        <input
          maxLength={255}
          disabled={isBusy}
          value={name}
          onChange={({ target }) => setName(target.value)}
        />
      </FormField>
      <FormField label={t('ScheduledTaskContent')}>
        <TextArea rows={4} maxLength={2000} disabled={isBusy} value={content} onChange={setContent} />
      </FormField>
      <ScheduleFields
        schedule={schedule}
        isDisabled={isBusy}
        timeZone={raw.timezone || DEFAULT_TIME_ZONE}
        onChange={reschedule}
      />
      {task.status === 'paused' && <p className="context-task-exec-hint">{t('ScheduledTaskStatusPaused')}</p>}
      <div className="context-task-form-actions">
        <Button
          disabled={!canRun || busyId === 'save'}
          isBusy={busyId === 'run'}
          title={canRun ? undefined : t('TaskRunUnavailable')}
          onClick={runNow}
        >
          {t('TaskRunNow')}
        </Button>
        <Button
          kind="filled"
          disabled={!schedule || busyId === 'run'}
          isBusy={busyId === 'save'}
          onClick={save}
        >
          {t('ScheduledTaskSaveChanges')}
        </Button>
      </div>
      {!canRun && <p className="context-task-exec-hint">{t('TaskRunUnavailable')}</p>}
    </div>
  );
}
