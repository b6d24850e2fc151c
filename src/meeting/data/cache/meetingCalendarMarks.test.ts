// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { meetingService } from '../meetingService.fixture';
import {
  clearCalendarMarks,
  readCalendarMarks,
  recordListMarks,
  recordRangeMarks,
} from './meetingCalendarMarks';

let service: ReturnType<typeof meetingService>;
let users = 0;

beforeEach(() => {
  service = meetingService();
  service.phone.userid = `user ${(users += 1)}`;
});
afterEach(() => service.close());

const march = (day: number) => `2024-03-${String(day).padStart(2, '0')}`;
const on = (...days: number[]) => days.map((day) => ({ startTime: `${march(day)} 10:00:00` }));
const whole = { complete: true, pageInfo: { pageNum: 3, totalPage: 3 } };
/** Days with a meeting, and runs of unknown ones, of the first ten days of March. */
const read = (scope: 'all' | 'mine' | 'uploads' | 'ai' = 'all') => {
  const { records, missing } = readCalendarMarks({ scope }, march(1), march(10));
  const dayOf = (date: string) => Number(date.slice(-2));
  return [records.map(({ date }) => dayOf(date)), missing.map((run) => run.map(dayOf))];
};

it('knows nothing at first, and single days from a part of a list', () => {
  expect(read()).toEqual([[], [[1, 10]]]);
  recordListMarks({}, on(3), { complete: false, pageInfo: { pageNum: 1, totalPage: 3 } });
  expect(read()).toEqual([
    [3],
    [
      [1, 2],
      [4, 10],
    ],
  ]);
});

it('knows every day of a whole list, whose past days only public lists keep', () => {
  for (const scope of ['all', 'mine'] as const) {
    recordListMarks({ scope }, on(3, 5), whole);
    recordListMarks({ scope }, on(3), whole);
  }
  expect([read(), read('mine')]).toEqual([
    [[3, 5], []],
    [[3], []],
  ]);
});

it.each([
  ['2024-03-31', []],
  ['2024-03-30', [[1, 10]]],
])('knows a month only from its first to its last day: %s', (customEndDate, missing) => {
  recordListMarks(
    { filters: { timeMode: 'custom', customStartDate: '2024-03-01', customEndDate } },
    [],
    whole,
  );
  expect(read()).toEqual([[], missing]);
});

it('joins ranges, and replaces the days within them', () => {
  recordRangeMarks({}, on(2, 4), march(1), march(4));
  recordRangeMarks({}, on(6), march(5), march(7));
  expect(read()).toEqual([[2, 4, 6], [[8, 10]]]);
  recordRangeMarks({}, on(4), march(1), march(4));
  expect(read()).toEqual([[4, 6], [[8, 10]]]);
});

it('forgets the user’s own days when his lists have changed', () => {
  for (const scope of ['all', 'mine', 'ai', 'uploads'] as const) recordListMarks({ scope }, on(3), whole);
  clearCalendarMarks(['favorites']);
  expect([read(), read('uploads')]).toEqual([
    [[3], []],
    [[3], []],
  ]);
  expect([read('mine'), read('ai')]).toEqual([
    [[], [[1, 10]]],
    [[], [[1, 10]]],
  ]);
});

it('writes once a turn, for each user', async () => {
  const saveData = vi.spyOn(window.zlobject!, 'saveData');
  recordListMarks({}, on(3), whole);
  recordListMarks({ scope: 'mine' }, on(4), whole);
  await new Promise((resolve) => setTimeout(resolve));
  expect(saveData).toHaveBeenCalledTimes(1);
  service.phone.userid += ' b';
  expect(read()).toEqual([[], [[1, 10]]]);
});
