import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { BottomSheet } from '~/ui/sheet/BottomSheet';
import { ColumnsPicker } from '~/ui/pickers/ColumnsPicker';
import { PickerColumn } from '~/ui/pickers/PickerColumn';

const numbers = (count: number) =>
  Array.from({ length: count }, (_, value) => String(value).padStart(2, '0'));
const HOURS = numbers(24);
const MINUTES = numbers(60);

interface TimePickerProps {
  /** HH:mm */
  value?: string;
  onClose: () => void;
  onConfirm: (time: string) => void;
}

function TimePicker({ value, onClose, onConfirm }: TimePickerProps) {
  const { t } = useTranslation();
  const [initialHour, initialMinute] = (value || '00:00').split(':');
  const [hour, setHour] = useState(initialHour);
  const [minute, setMinute] = useState(initialMinute);
  return (
    <ColumnsPicker
      title={t('ScheduledTaskTime')}
      onClose={onClose}
      onConfirm={() => onConfirm(`${hour}:${minute}`)}
    >
      <PickerColumn label={t('TaskPickerHour')} items={HOURS} value={hour} onSelect={setHour} />
      <PickerColumn label={t('TaskPickerMinute')} items={MINUTES} value={minute} onSelect={setMinute} />
    </ColumnsPicker>
  );
}

interface TaskTimeSheetProps extends TimePickerProps {
  open: boolean;
  afterClose?: () => void;
}

/** A time of day. */
export function TaskTimeSheet({ open, afterClose, ...picker }: TaskTimeSheetProps) {
  const { t } = useTranslation();
  return (
    <BottomSheet
      title={t('ScheduledTaskTime')}
      visible={open}
      onClose={picker.onClose}
      afterClose={afterClose}
    >
      <TimePicker key={picker.value} {...picker} />
    </BottomSheet>
  );
}
