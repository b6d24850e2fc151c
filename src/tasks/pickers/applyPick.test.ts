import { expect, it } from 'vitest';
import { initTranslations } from '~/i18n/translate';
import type { TaskSchedule } from '../data/scheduleCodec';
import { applyPick } from './applyPick';
import { findScheduleFault } from './findScheduleFault';
import type { TaskPickerKind } from './TaskPicker';

initTranslations('zh-CN');
const daily: TaskSchedule = { type: 2, time: '09:00', date: '', days: [], dates: [], quarterPosition: '' };

it.each<[TaskPickerKind, unknown, Partial<TaskSchedule>]>([
  ['frequency', '3', { type: 3, days: [1], dates: [1], quarterPosition: 'START' }],
  ['frequency', 7, {}],
  ['days', ['5', 1], { days: [5, 1] }],
  ['quarter', 'END', { quarterPosition: 'END' }],
  ['quarter', 'NEVER', {}],
  ['time', '23:59', { time: '23:59' }],
  ['time', '24:00', {}],
])('takes %s %s from a picker', (kind, value, change) => {
  expect(applyPick(daily, kind, value)).toEqual({ ...daily, ...change });
});

it.each<[Partial<TaskSchedule>, boolean]>([
  [{ type: 3 }, true],
  [{ type: 4 }, true],
  [{ type: 1 }, true],
  [{ type: 1, date: '2020-01-01' }, true],
  [{ type: 1, date: '2999-01-01' }, false],
  [{ type: 5 }, false],
])('%j would never run: %s', (schedule, isFaulty) => {
  expect(!!findScheduleFault({ ...daily, ...schedule }, 'Asia/Shanghai')).toBe(isFaulty);
});
