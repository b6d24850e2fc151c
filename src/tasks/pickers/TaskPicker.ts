export type TaskPickerKind = 'frequency' | 'days' | 'dates' | 'quarter' | 'time';

export interface TaskPickerOption {
  value: number | string;
  label: string;
}

/** What a picker needs to know, whoever draws it. Travels to the host as JSON. */
export interface TaskPickerData {
  kind: TaskPickerKind;
  title: string;
  /** "time" needs none. */
  options?: TaskPickerOption[];
  multiple?: boolean;
  /** HH:mm for "time". */
  value?: number | string | number[];
}

/** The sheet's type, and the name under which it reports each choice. */
export const TASK_PICKER = { sheet: 'task-picker', change: 'task-picker-change' } as const;
