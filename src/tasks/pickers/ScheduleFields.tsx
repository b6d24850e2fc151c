import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import { QUARTER_POSITIONS, type TaskSchedule } from '../data/scheduleCodec';
import { weekDayNames } from '../data/scheduleText';
import { deviceTimeZone, foreignZone } from '../data/wallClock';
import { applyPick } from './applyPick';
import { FieldButton } from './FieldButton';
import { FormField } from '~/ui/controls/FormField';
import type { TaskPickerData, TaskPickerKind } from './TaskPicker';

const NativeTaskPicker = lazyComponent(() => import('./NativeTaskPicker').then((m) => m.NativeTaskPicker));

const UNKNOWN = '--';

/** In the order of how often they run. */
const FREQUENCIES = [
  { value: 1, labelKey: 'ScheduledTaskFrequencyOnce' },
  { value: 2, labelKey: 'ScheduledTaskFrequencyDaily' },
  { value: 5, labelKey: 'TaskWeekdays' },
  { value: 3, labelKey: 'ScheduledTaskFrequencyWeekly' },
  { value: 4, labelKey: 'ScheduledTaskFrequencyMonthly' },
  { value: 6, labelKey: 'TaskQuarterly' },
];

const count = (length: number) => Array.from({ length }, (_, index) => index + 1);

/** What the picker of each kind offers. */
function usePickerData(kind: TaskPickerKind, schedule: TaskSchedule): TaskPickerData {
  const { t } = useTranslation();
  const options = useMemo(() => {
    switch (kind) {
      case 'frequency':
        return FREQUENCIES.map(({ value, labelKey }) => ({ value, label: t(labelKey) }));
      case 'days':
        return count(7).map((value) => ({ value, label: weekDayNames([value]) }));
      case 'dates':
        return count(31).map((value) => ({ value, label: `${value}${t('ScheduledTaskDateSuffix')}` }));
      case 'quarter':
        return QUARTER_POSITIONS.map((value) => ({ value, label: t(`TaskQuarter${value}`) }));
      case 'time':
        return undefined;
    }
  }, [kind, t]);
  const { type, days, dates, quarterPosition, time } = schedule;
  const values = { frequency: type, days, dates, quarter: quarterPosition, time };
  return {
    kind,
    title: t(kind === 'frequency' ? 'ScheduledTaskFrequency' : 'ScheduledTaskDate'),
    options,
    multiple: kind === 'days' || kind === 'dates',
    value: values[kind],
  };
}

interface SchedulePickerProps {
  kind: TaskPickerKind;
  isOpen: boolean;
  schedule: TaskSchedule;
  onChange: (schedule: TaskSchedule) => void;
  onClose: () => void;
}

function SchedulePicker({ kind, isOpen, schedule, onChange, onClose }: SchedulePickerProps) {
  const data = usePickerData(kind, schedule);
  const pick = (value: unknown) => {
    onChange(applyPick(schedule, kind, value));
    // Of days and dates one may choose several.
    if (!data.multiple) onClose();
  };
  return <NativeTaskPicker {...data} open={isOpen} onChange={pick} onClose={onClose} />;
}

interface ScheduleFieldsProps {
  /** None where nobody can tell when the task runs; there is nothing to choose then. */
  schedule: TaskSchedule | undefined;
  isDisabled?: boolean;
  /** Whose clocks count; those of this device if not given. */
  timeZone?: string;
  onChange: (schedule: TaskSchedule) => void;
}

/** When a task runs: the fields of a form, with a picker for each. */
export function ScheduleFields({
  schedule,
  isDisabled = false,
  timeZone = deviceTimeZone(),
  onChange,
}: ScheduleFieldsProps) {
  const { t } = useTranslation();
  const [picker, setPicker] = useState<{ kind: TaskPickerKind; isOpen: boolean }>();
  const field = (kind: TaskPickerKind, label: string, value: string | undefined) => (
    <FormField label={label}>
      <FieldButton disabled={!schedule || isDisabled} onClick={() => setPicker({ kind, isOpen: true })}>
        {value || UNKNOWN}
      </FieldButton>
    </FormField>
  );
  const frequency = FREQUENCIES.find(({ value }) => value === schedule?.type);
  const position = schedule?.quarterPosition;
  return (
    <>
      {field('frequency', t('ScheduledTaskFrequency'), frequency && t(frequency.labelKey))}
      {schedule?.type === 1 && (
        <FormField label={t('ScheduledTaskDate')}>
          <input
            type="date"
            required
            disabled={isDisabled}
            value={schedule.date}
            onChange={({ target }) => onChange({ ...schedule, date: target.value })}
          />
        </FormField>
      )}
      {schedule?.type === 3 && field('days', t('ScheduledTaskWeekDay'), weekDayNames(schedule.days))}
      {schedule?.type === 4 && field('dates', t('ScheduledTaskDate'), schedule.dates.join('、'))}
      {schedule?.type === 6 &&
        field('quarter', t('ScheduledTaskDate'), position && t(`TaskQuarter${position}`))}
      {field('time', t('TaskExecutionTime'), schedule && schedule.time + foreignZone(timeZone))}
      <LazyPart onClose={() => setPicker(undefined)}>
        {schedule && picker && (
          <SchedulePicker
            {...picker}
            schedule={schedule}
            onChange={onChange}
            onClose={() => setPicker({ ...picker, isOpen: false })}
          />
        )}
      </LazyPart>
    </>
  );
}
