import { ownFrame, type SheetBodies } from '~/ui/sheet/sheetBodies';
import { TASK_PICKER } from './pickers/TaskPicker';

export const taskSheets: SheetBodies = {
  [TASK_PICKER.sheet]: ownFrame(() => import('./pickers/TaskPickerH5Sheet').then((m) => m.TaskPickerH5Sheet)),
};
