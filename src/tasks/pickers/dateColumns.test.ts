import { expect, it } from 'vitest';
import { dateColumns } from './dateColumns';

it.each([
  ['2026-01-31', '2026-02-31', '2026-02-28', '01-12', '01-28'],
  ['2026-12-09', '2026-03-01', '2026-12-09', '12-12', '09-31'],
  ['2026-12-09', '2027-03-01', '2027-03-01', '01-12', '01-31'],
  ['2027-12-09', '2028-02-30', '2028-02-29', '01-12', '01-29'],
])('on %s %s becomes %s', (today, wanted, date, monthsShown, daysShown) => {
  const [year, month, day] = wanted.split('-');
  const { years, months, days, chosen } = dateColumns({ year, month, day }, today);
  expect(Object.values(chosen).join('-')).toBe(date);
  expect([years.length, `${months[0]}-${months.at(-1)}`, `${days[0]}-${days.at(-1)}`]).toEqual([
    6,
    monthsShown,
    daysShown,
  ]);
});
