import { expect, it } from 'vitest';
import { formatAnswerTime, taskCompletedAt } from './answerTime';

it.each([
  ['completed', '2025-03-01T10:00Z', true],
  ['cancelled', '2025-03-01T10:00:05.123+08:00', true],
  ['working', '2025-03-01T10:00Z', false],
  ['completed', '2025-02-30T10:00:00Z', false],
  ['completed', '2025-03-01 10:00:61', false],
  ['completed', 'yesterday', false],
])('a task that is %s since %s has ended: %s', (state, timestamp, isValid) => {
  expect(taskCompletedAt({ state, timestamp })).toBe(isValid ? timestamp : undefined);
});

const translate = (key: string, values: Record<string, string> = {}) =>
  [key, ...Object.values(values)].join(' ');

it.each([
  ['2026-01-07 09:05', 'ChatAnswerTodayAt 09:05'],
  ['2026-01-06 23:59', 'ChatAnswerYesterdayAt 23:59'],
  ['2026-01-02 09:05', 'ChatAnswerWeekdayAt ChatAnswerWeekday5 09:05'],
  ['2026-01-01 09:05', '01/01 09:05'],
  ['2026-01-08 09:05', '01/08 09:05'],
  ['2025-12-31 09:05', '2025/12/31'],
  ['soon', ''],
])('%s reads "%s" on 7 January 2026', (timestamp, label) => {
  expect(formatAnswerTime(timestamp, translate, '2026-01-07 12:00')).toBe(label);
});
