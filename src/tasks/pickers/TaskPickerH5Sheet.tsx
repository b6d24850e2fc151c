import type { SheetBodyProps } from '~/ui/sheet/sheetBodies';
import { TASK_PICKER, type TaskPickerData } from './TaskPicker';
import { TaskPickerSheet } from './TaskPickerSheet';
import { TaskTimeSheet } from './TaskTimeSheet';

/** The picker as the page draws it. */
export function TaskPickerH5Sheet({
  data,
  visible,
  onClose,
  afterClose,
  onAction,
}: SheetBodyProps<TaskPickerData>) {
  const { kind, title, options, multiple, value } = data;
  const report = (chosen: string | string[]) =>
    onAction({ name: TASK_PICKER.change, payload: { value: chosen } });
  const frame = { open: visible, onClose, afterClose };
  if (kind === 'time') return <TaskTimeSheet {...frame} value={String(value ?? '')} onConfirm={report} />;
  const list = { ...frame, title, options, onChange: report };
  if (multiple) return <TaskPickerSheet {...list} multiple value={Array.isArray(value) ? value : []} />;
  return <TaskPickerSheet {...list} value={Array.isArray(value) ? undefined : value} />;
}
