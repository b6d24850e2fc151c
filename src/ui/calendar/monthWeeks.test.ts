import { expect, it } from 'vitest';
import { monthWeeks } from './monthWeeks';

it.each([
  ['2026-02', '2026-01-26', '2026-03-01', 5],
  ['2027-02', '2027-02-01', '2027-02-28', 4],
  ['2024-02', '2024-01-29', '2024-03-03', 5],
  ['2026-08', '2026-07-27', '2026-09-06', 6],
  ['2025-12', '2025-12-01', '2026-01-04', 5],
])('lays out the weeks of %s', (month, first, last, count) => {
  const weeks = monthWeeks(month);
  expect([weeks[0][0], weeks.at(-1)?.at(-1), weeks.length]).toEqual([first, last, count]);
});
