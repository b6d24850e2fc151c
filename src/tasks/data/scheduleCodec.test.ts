import { expect, it } from 'vitest';
import { decodeSchedule, encodeSchedule, localToEpoch, type TaskSchedule } from './scheduleCodec';

const epoch = (text: string) => Date.parse(text) / 1000;
const stored = (type: number | string, config: unknown, timezone?: string) => ({
  type,
  executeConfig: JSON.stringify(config),
  timezone,
});
const midnight = { second: 0, time: epoch('2026-07-01T00:00:00+08:00') };

it.each([
  ['a date in Shanghai', stored(1, midnight), { date: '2026-07-01', time: '00:00' }],
  ['the same instant in London', stored(1, midnight, 'Europe/London'), { date: '2026-06-30' }],
  ['a type that came as text', stored('3', { second: 34_200 }), { type: 3, time: '09:30', date: '' }],
  ['days in any order and form', stored(3, { second: 0, days: [3, 1, 3, 8, '2'] }), { days: [1, 2, 3] }],
])('reads %s', (_name, task, expected) => {
  expect(decodeSchedule(task)).toMatchObject(expected);
});

it.each([
  ['a time of day behind the day', stored(2, { second: 86_400 })],
  ['half a second', stored(2, { second: 3.5 })],
  ['an unknown kind', stored(7, { second: 0 })],
  ['a list', stored(2, [])],
  ['no JSON', { type: 2, executeConfig: 'x' }],
  ['a zone that the device doesn’t know', stored(1, midnight, 'Moon/Tycho')],
])('refuses %s', (_name, task) => {
  expect(() => decodeSchedule(task)).toThrow();
});

it.each([
  ['2028-02-29', '10:00', 'Asia/Shanghai', '2028-02-29T02:00:00Z'],
  // Comes twice: the clocks go back at three.
  ['2026-10-25', '02:30', 'Europe/Berlin', '2026-10-25T00:30:00Z'],
  ['2026-03-08', '01:30', 'America/New_York', '2026-03-08T06:30:00Z'],
  // Fourteen hours ahead.
  ['2026-01-01', '00:00', 'Pacific/Kiritimati', '2025-12-31T10:00:00Z'],
])('%s %s in %s is %s', (date, time, zone, instant) => {
  expect(localToEpoch(date, time, zone)).toBe(epoch(instant));
});

it.each([
  ['2026-02-29', '10:00', 'Asia/Shanghai', 'invalid date'],
  ['2026-03-01', '24:00', 'Asia/Shanghai', 'invalid date'],
  ['2026-03-01', '09:60', 'Asia/Shanghai', 'invalid date'],
  ['2026-03-29', '02:30', 'Europe/Berlin', 'invalid local time'],
])('%s %s in %s: %s', (date, time, zone, message) => {
  expect(() => localToEpoch(date, time, zone)).toThrow(message);
});

const usual: TaskSchedule = { type: 2, time: '09:30', date: '', days: [], dates: [], quarterPosition: '' };

it.each<[string, Partial<TaskSchedule>]>([
  ['once', { type: 1, date: '2027-03-01' }],
  ['daily', {}],
  ['weekly', { type: 3, days: [1, 5] }],
  ['monthly', { type: 4, dates: [1, 31] }],
  ['on workdays', { type: 5 }],
  ['quarterly', { type: 6, quarterPosition: 'END' }],
])('reads back what it writes: %s', (_name, choice) => {
  const schedule = { ...usual, ...choice };
  const task = { type: 2, executeConfig: '', timezone: 'America/New_York' };
  expect(decodeSchedule({ ...task, ...encodeSchedule(task, schedule, true) })).toEqual(schedule);
  expect(encodeSchedule(task, schedule, false)).toEqual({ type: 2, executeConfig: '' });
});
