import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useSkillCatalog } from '~/chat/composer/pickers/skills/useSkillCatalog';
import { skillName } from '~/chat/skills/skillTexts';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { Button } from '~/ui/controls/Button';
import { IconButton } from '~/ui/controls/IconButton';
import { CenterDialog } from '~/ui/layer/CenterDialog';
import { showToast } from '~/ui/showToast';
import { useBusyAction } from '~/ui/useBusyAction';
import type { SkillPreset } from '../centre/readArrival';
import { createTaskOnce } from '../data/createTaskOnce';
import { type ScheduledTaskForm, toScheduledTaskBody } from '../data/scheduledTaskMapping';
import { skillUsingPrompt } from '../data/skillPrompt';
import { deviceTimeZone } from '../data/wallClock';
import { notPast } from '../pickers/dateColumns';
import { findScheduleFault } from '../pickers/findScheduleFault';
import { ContentStep } from './ContentStep';
import { KindStep } from './KindStep';
import { ScheduleStep } from './ScheduleStep';
import { SkillStep } from './SkillStep';
import './TaskWizard.css';
import { newTask, STEP_COUNTS, type TaskCreateType } from './WizardTask';

const tell = (text: string, icon: 'success' | 'fail') => void showToast(text, { icon, duration: 2000 });

/** Why the task can't be made as it stands. */
function findFault(form: ScheduledTaskForm, t: (key: string) => string): string | undefined {
  const { content, name, selectedSkillName, frequency, date, time, weekDays, monthDates } = form;
  if (!content.trim() && !selectedSkillName) return t('ScheduledTaskContentRequired');
  if (!name.trim()) return t('ScheduledTaskNamePlaceholder');
  const type = { once: 1, daily: 2, weekly: 3, monthly: 4 }[frequency];
  const schedule = { type, date, time, days: weekDays, dates: monthDates, quarterPosition: '' } as const;
  return findScheduleFault(schedule, deviceTimeZone());
}

interface TaskWizardProps {
  /** A skill that is to be scheduled. */
  initialPreset?: SkillPreset;
  onClose: () => void;
  /** The task is there, whether or not the wizard still is. */
  onSuccess: () => void;
}

/** Makes a scheduled task step by step. */
export function TaskWizard({ initialPreset, onClose, onSuccess }: TaskWizardProps) {
  const { t } = useTranslation();
  const isEnglish = useAppLanguage() === 'en-US';
  const { busyId, run } = useBusyAction();
  const [createType, setCreateType] = useState<TaskCreateType | undefined>(initialPreset && 'skill');
  const [step, setStep] = useState(initialPreset ? 3 : 1);
  const [filledIn, setForm] = useState(() => newTask(initialPreset));
  // The wizard may have stood open over midnight.
  const form = { ...filledIn, date: notPast(filledIn.date) };
  const change = (values: Partial<ScheduledTaskForm>) => setForm((before) => ({ ...before, ...values }));

  const catalog = useSkillCatalog({
    active: true,
    onRetire: ({ change: skill }) => {
      const isGone = skill && !('enabled' in skill && skill.enabled);
      if (isGone && skill.skillId === form.selectedSkillId)
        change({ selectedSkillId: '', selectedSkillName: '' });
    },
  });
  const { createdSkills, officialSkills, communitySkills } = catalog.data;
  const skills = [...createdSkills, ...officialSkills, ...communitySkills];
  const skill = skills.find(({ skillId }) => skillId === form.selectedSkillId);
  const selectedSkillName = form.selectedSkillName || (skill ? skillName(skill, isEnglish) : '');

  const stepCount = createType ? STEP_COUNTS[createType] : 1;
  const isLast = createType !== undefined && step === stepCount;
  const canGoOn =
    step !== 2 ||
    (createType === 'skill' ? form.selectedSkillId !== '' : !!form.name.trim() && !!form.content.trim());

  const save = () => {
    const name = createType === 'skill' ? selectedSkillName : form.name.trim();
    const task = { ...form, name, selectedSkillName };
    const fault = findFault(task, t);
    if (fault) {
      tell(fault, 'fail');
      return;
    }
    const content = `${skillUsingPrompt(selectedSkillName)}${form.content.trim()}`.trim();
    const body = toScheduledTaskBody({ ...task, content }, null, { timezone: deviceTimeZone() });
    const create = async () => {
      await createTaskOnce(body);
      onSuccess();
    };
    void run('create', create, {
      tell: () => tell(t('ScheduledTaskCreated'), 'success'),
      onSuccess: onClose,
      onError: () => tell(t('ScheduledTaskSaveFailed'), 'fail'),
    });
  };
  const draw = () => {
    if (!createType || step === 1) {
      return (
        <KindStep
          onChoose={(kind) => {
            setCreateType(kind);
            // Whoever has only stepped back finds what he has filled in.
            if (kind !== createType) setForm(newTask());
            setStep(2);
          }}
        />
      );
    }
    if (isLast) return <ScheduleStep form={form} onChange={change} />;
    if (step === 2 && createType === 'skill')
      return <SkillStep form={{ ...form, selectedSkillName }} catalog={catalog} onChange={change} />;
    return (
      <ContentStep
        form={form}
        skillName={createType === 'skill' ? selectedSkillName : undefined}
        onChange={change}
      />
    );
  };

  return (
    <CenterDialog
      visible
      label={t('CreateScheduledTask')}
      // One step back is one of the wizard's.
      onClose={() => (step > 1 ? setStep(step - 1) : onClose())}
      popupClassName="orvex-task-wizard-popup"
      className="orvex-task-wizard"
    >
      <header className="orvex-task-wizard__header">
        <h2>{t('CreateScheduledTask')}</h2>
        <IconButton icon="close" label={t('Cancel')} onClick={onClose} />
      </header>
      <div className="orvex-task-wizard__body">
        {step > 1 && (
          <ol className="orvex-task-wizard__steps">
            {Array.from({ length: stepCount }, (_, index) => index + 1).map((number) => (
              <li
                key={number}
                className={number < step ? 'completed' : number === step ? 'active' : undefined}
                aria-current={number === step ? 'step' : undefined}
              >
                {number}
              </li>
            ))}
          </ol>
        )}
        {draw()}
      </div>
      {step > 1 && (
        <footer className="orvex-task-wizard__footer">
          <Button onClick={() => setStep(step - 1)}>{t('ScheduledTaskWizardPrev')}</Button>
          <Button
            kind="filled"
            disabled={!canGoOn}
            isBusy={busyId !== null}
            onClick={isLast ? save : () => setStep(step + 1)}
          >
            {t(isLast ? 'ScheduledTaskConfirmCreate' : 'ScheduledTaskWizardNext')}
          </Button>
        </footer>
      )}
    </CenterDialog>
  );
}
