import { useMemo } from 'react';
import { recordOf } from '~/app/base/records/read';
import { NativeSheet } from '~/ui/sheet/NativeSheet';
import { TASK_PICKER, type TaskPickerData } from './TaskPicker';

interface NativeTaskPickerProps extends TaskPickerData {
  open: boolean;
  /** Texts or numbers, depending on who draws the picker. It stays open until the caller closes it. */
  onChange: (value: unknown) => void;
  onClose: () => void;
}

/** A picker drawn by the host where it can, else by the page. */
export function NativeTaskPicker({ open, onChange, onClose, ...data }: NativeTaskPickerProps) {
  const { kind, title, options, multiple, value } = data;
  const descriptor = useMemo(
    () => ({ type: TASK_PICKER.sheet, nativeVersion: 3, data: { kind, title, options, multiple, value } }),
    [kind, title, options, multiple, value],
  );
  return (
    <NativeSheet
      visible={open}
      descriptor={descriptor}
      onClose={onClose}
      onAction={({ name, payload }) => {
        if (name === TASK_PICKER.change) onChange(recordOf(payload).value);
      }}
    />
  );
}
