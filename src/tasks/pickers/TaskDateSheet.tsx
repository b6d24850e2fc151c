import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { BottomSheet } from '~/ui/sheet/BottomSheet';
import { ColumnsPicker } from '~/ui/pickers/ColumnsPicker';
import { dateColumns, type DateParts, notPast, todayText } from './dateColumns';
import { PickerColumn } from '~/ui/pickers/PickerColumn';

const LABELS = { 'zh-CN': ['年', '月', '日'], 'en-US': ['Year', 'Month', 'Day'] };

interface DatePickerProps {
  /** YYYY-MM-DD */
  value: string;
  onClose: () => void;
  onConfirm: (date: string) => void;
}

function DatePicker({ value, onClose, onConfirm }: DatePickerProps) {
  const { t } = useTranslation();
  const labels = LABELS[useAppLanguage()];
  const [wanted, setWanted] = useState<DateParts>(() => {
    const [year, month, day] = notPast(value).split('-');
    return { year, month, day };
  });
  const { years, months, days, chosen } = dateColumns(wanted, todayText());
  const { year, month, day } = chosen;
  return (
    <ColumnsPicker
      title={t('ScheduledTaskDate')}
      onClose={onClose}
      onConfirm={() => onConfirm(notPast(`${year}-${month}-${day}`))}
    >
      <PickerColumn
        label={labels[0]}
        items={years}
        value={year}
        onSelect={(item) => setWanted({ ...chosen, year: item })}
      />
      <PickerColumn
        label={labels[1]}
        items={months}
        value={month}
        onSelect={(item) => setWanted({ ...chosen, month: item })}
      />
      <PickerColumn
        label={labels[2]}
        items={days}
        value={day}
        onSelect={(item) => setWanted({ ...chosen, day: item })}
      />
    </ColumnsPicker>
  );
}

/** A date from today on. */
export function TaskDateSheet({ open, ...picker }: DatePickerProps & { open: boolean }) {
  const { t } = useTranslation();
  return (
    <BottomSheet title={t('ScheduledTaskDate')} visible={open} onClose={picker.onClose}>
      <DatePicker {...picker} />
    </BottomSheet>
  );
}
