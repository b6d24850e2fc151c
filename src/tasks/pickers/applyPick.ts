import { textOf } from '~/app/base/records/read';
import { isClockTime, isQuarterPosition, type TaskSchedule } from '../data/scheduleCodec';
import type { TaskPickerKind } from './TaskPicker';

/** The schedule with what was picked, if that makes sense: hosts report texts or numbers, or whatever else. */
export function applyPick(schedule: TaskSchedule, kind: TaskPickerKind, value: unknown): TaskSchedule {
  const { days, dates, quarterPosition } = schedule;
  switch (kind) {
    case 'frequency':
      if (!/^[1-6]$/.test(textOf(value))) return schedule;
      return {
        ...schedule,
        type: Number(value),
        days: days.length ? days : [1],
        dates: dates.length ? dates : [1],
        quarterPosition: quarterPosition || 'START',
      };
    case 'days':
    case 'dates':
      return Array.isArray(value) ? { ...schedule, [kind]: value.map(Number) } : schedule;
    case 'quarter':
      return isQuarterPosition(value) ? { ...schedule, quarterPosition: value } : schedule;
    case 'time':
      return isClockTime(value) ? { ...schedule, time: value } : schedule;
  }
}
