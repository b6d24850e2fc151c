import { expect, it } from 'vitest';
import { nextRun, type Plan } from './nextRun';

const now = Date.parse('2026-08-14T20:00:00+08:00');

it.each<[string, Partial<Plan>, string | undefined]>([
  ['tomorrow, when the hour has gone', { type: 2 }, '2026-08-15T09:30:00+08:00'],
  ['today by the clocks of New York', { type: 2, timezone: 'America/New_York' }, '2026-08-14T09:30:00-04:00'],
  ['on the next Monday', { type: 5 }, '2026-08-17T09:30:00+08:00'],
  ['on a Sunday', { type: 3, days: [7] }, '2026-08-16T09:30:00+08:00'],
  ['on the 31st', { type: 4, dates: [31] }, '2026-08-31T09:30:00+08:00'],
  ['at the beginning of a quarter', { type: 6, quarterPosition: 'START' }, '2026-10-01T09:30:00+08:00'],
  ['in the middle of a quarter', { type: 6, quarterPosition: 'MIDDLE' }, '2026-08-15T09:30:00+08:00'],
  ['at the end of a quarter', { type: 6, quarterPosition: 'END' }, '2026-09-30T09:30:00+08:00'],
  ['never, without a day', { type: 3, days: [] }, undefined],
  ['never, once it has gone by', { type: 1, time: now / 1000 - 60 }, undefined],
  ['never on the moon', { type: 2, timezone: 'Moon/Tycho' }, undefined],
])('runs %s', (_name, plan, moment) => {
  const found = nextRun({ type: 2, second: 34_200, timezone: 'Asia/Shanghai', ...plan }, now);
  expect(found).toBe(moment && Date.parse(moment));
});
