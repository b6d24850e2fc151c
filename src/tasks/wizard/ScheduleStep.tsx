import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { normalizeDayNumbers } from '../data/scheduleCodec';
import type { Frequency, ScheduledTaskForm } from '../data/scheduledTaskMapping';
import { monthDateNames, weekDayNames } from '../data/scheduleText';
import { FieldButton } from '../pickers/FieldButton';
import { FormField } from '~/ui/controls/FormField';
import { TaskDateSheet } from '../pickers/TaskDateSheet';
import { TaskPickerSheet } from '../pickers/TaskPickerSheet';
import { TaskTimeSheet } from '../pickers/TaskTimeSheet';

const FREQUENCIES: { value: Frequency; labelKey: string }[] = [
  { value: 'once', labelKey: 'ScheduledTaskFrequencyOnce' },
  { value: 'daily', labelKey: 'ScheduledTaskFrequencyDaily' },
  { value: 'weekly', labelKey: 'ScheduledTaskFrequencyWeekly' },
  { value: 'monthly', labelKey: 'ScheduledTaskFrequencyMonthly' },
];
/** Every month has nearly all of them. */
const LAST_DATE = 30;

const numbersTo = (last: number) => Array.from({ length: last }, (_, index) => index + 1);

interface ScheduleStepProps {
  form: ScheduledTaskForm;
  onChange: (values: Partial<ScheduledTaskForm>) => void;
}

export function ScheduleStep({ form, onChange }: ScheduleStepProps) {
  const { t } = useTranslation();
  const [sheet, setSheet] = useState<'frequency' | 'days' | 'dates' | 'date' | 'time'>();
  const { frequency, date, time, weekDays, monthDates } = form;
  const close = () => setSheet(undefined);
  const take = (values: Partial<ScheduledTaskForm>) => {
    onChange(values);
    close();
  };
  const labelOf = (value: Frequency) => t(FREQUENCIES.find((one) => one.value === value)?.labelKey ?? '');
  const field = (label: string, value: string, opens: typeof sheet) => (
    <FormField label={label}>
      <FieldButton onClick={() => setSheet(opens)}>{value}</FieldButton>
    </FormField>
  );
  return (
    <>
      {field(t('ScheduledTaskFrequency'), labelOf(frequency), 'frequency')}
      {frequency === 'once' && field(t('ScheduledTaskDate'), date, 'date')}
      {frequency === 'weekly' &&
        field(
          t('ScheduledTaskWeekDay'),
          weekDayNames(weekDays) || t('ScheduledTaskWeekDaysPlaceholder'),
          'days',
        )}
      {frequency === 'monthly' &&
        field(
          t('ScheduledTaskMonthDate'),
          monthDateNames(monthDates) || t('ScheduledTaskMonthDatesPlaceholder'),
          'dates',
        )}
      {field(t('ScheduledTaskTime'), time, 'time')}

      <TaskPickerSheet
        open={sheet === 'frequency'}
        title={t('ScheduledTaskFrequency')}
        options={FREQUENCIES.map(({ value }) => ({ value, label: labelOf(value) }))}
        value={frequency}
        onChange={(value) => take({ frequency: FREQUENCIES.find((one) => one.value === value)?.value })}
        onClose={close}
      />
      <TaskPickerSheet
        open={sheet === 'days'}
        title={t('ScheduledTaskWeekDay')}
        options={numbersTo(7).map((value) => ({ value, label: weekDayNames([value]) }))}
        multiple
        value={weekDays}
        onChange={(values) => onChange({ weekDays: normalizeDayNumbers(values, 1, 7) })}
        onClose={close}
      />
      <TaskPickerSheet
        open={sheet === 'dates'}
        title={t('ScheduledTaskMonthDate')}
        options={numbersTo(LAST_DATE).map((value) => ({ value, label: monthDateNames([value]) }))}
        multiple
        value={monthDates}
        onChange={(values) => onChange({ monthDates: normalizeDayNumbers(values, 1, LAST_DATE) })}
        onClose={close}
      />
      <TaskDateSheet
        open={sheet === 'date'}
        value={date}
        onClose={close}
        onConfirm={(chosen) => take({ date: chosen })}
      />
      <TaskTimeSheet
        open={sheet === 'time'}
        value={time}
        onClose={close}
        onConfirm={(chosen) => take({ time: chosen })}
      />
    </>
  );
}
