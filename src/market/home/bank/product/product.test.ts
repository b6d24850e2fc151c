// @vitest-environment jsdom
import { expect, it } from 'vitest';
import {
  bankAmountText,
  bankNumber,
  feeText,
  formatDisplayDate,
  hundredMillionText,
  bankReportDate,
  yuanText,
} from './bankFigures';
import { holdScaleBars, holdScaleStep } from './BankHoldScaleChart';
import { topHoldingText } from './BankTopHoldings';
import { bankTrendModel } from './BankTrendChart';
import type { BankNetPoint } from './loadBankNetTrend';
import { quarterEnds } from './loadBankProductDetail';
import { changeText, dayPeriod, monthPeriod, returnDays, yearPeriod } from './returnCalendar';

// Each row names a reader, its input and the expected result. Digits are told apart by length: ten
// are seconds, thirteen are milliseconds and eight are a written date. The number 45747.5 counts
// days, and its half day is dropped.
it.each<[(value: unknown) => unknown, unknown, unknown]>([
  [bankNumber, '1,234.5万元', 1234.5],
  [bankNumber, '万', null],
  [bankReportDate, 65535, ''],
  [bankReportDate, 20250331, '2025-03-31'],
  [bankReportDate, 45747.5, '2025-03-31'],
  [bankReportDate, '长期', '长期'],
  [formatDisplayDate, 1700000000, '2023-11-14'],
  [formatDisplayDate, '1700000000000', '2023-11-14'],
  [formatDisplayDate, '2026/03/01 10:00', '2026-03-01'],
  [formatDisplayDate, '20260301', '2026-03-01'],
  [formatDisplayDate, '明天', '--'],
  [bankAmountText, 123456789, '1.23亿'],
  [bankAmountText, 12345, '1.23万'],
  [bankAmountText, 1234.5, '1,234.5'],
  [bankAmountText, null, '--'],
  [feeText, 0, '--'],
  [feeText, 0.5, '0.50%'],
  [yuanText, 10000, '10,000.00元'],
  [yuanText, '', '--'],
  [hundredMillionText, 0, '--'],
  [hundredMillionText, 50, '50亿'],
])('%o reads %j as %j', (read, value, shown) => {
  expect(read(value)).toBe(shown);
});

// Day 0 of a month is the last day of the month before: December 2026 gives month 12, day 0, which
// is 31 December. Four quarters back gives month 0, which rolls over into 2025.
it('counts quarters back from the present one', () => {
  expect(quarterEnds(new Date(2026, 11, 20), 7).join()).toBe(
    '20261231,20260930,20260630,20260331,20251231,20250930,20250630',
  );
});

/**
 * Leaves out quarterChange, which each case below supplies.
 */
const holding = { name: '25国开10', amount: 3.5e8, ratio: 5, firstHoldingDate: '2025-06-30' };
// A loss is told by the word and not by a minus sign, and a change of 0 removes the whole clause.
it.each([
  [-25_000_000, '占比:5.00%，较上季度减少2500.00万元，最早于2025-06-30开始持仓'],
  [0, '占比:5.00%，最早于2025-06-30开始持仓'],
])('tells of a holding that changed by %d', (quarterChange, end) => {
  expect(topHoldingText({ ...holding, quarterChange })).toBe(`25国开10集合管理计划本季持仓3.50亿元，${end}`);
});

/**
 * Names stay empty, as these tests look only at dates and values.
 */
const point = (date: string, product: number | null, benchmark: number | null = null): BankNetPoint => ({
  date,
  product,
  benchmark,
  productName: '',
  benchmarkName: '',
});

it('draws the line of a product beside that of others', () => {
  // One point makes no line.
  expect(bankTrendModel([point('2026-03-01', 1)])).toBeNull();
  // Two zeros leave only the least padding of 0.05 on each side, so the grid spans 0.1 and its
  // steps of 0.025 are rounded to two places.
  const level = bankTrendModel([point('2026-03-01', 0), point('2026-03-02', 0)]);
  expect(level?.grid.map(({ label }) => label)).toEqual(['0.05%', '0.03%', '0.00%', '-0.03%', '-0.05%']);
  // The second day has no values and drops out, so three points are spread over x = 44, 180 and
  // 316. The benchmark lacks the middle one and joins its two ends directly.
  const model = bankTrendModel([
    point('2026-03-01', 0, 0),
    point('2026-03-02', null),
    point('2026-03-03', 5, null),
    point('2026-03-04', 10, 5),
  ]);
  // From -0.8 to 10.8 over 106 units.
  expect(model).toMatchObject({
    product: '44.0,108.7 180.0,63.0 316.0,17.3',
    benchmark: '44.0,108.7 316.0,63.0',
    area: '44.0,116 44.0,108.7 180.0,63.0 316.0,17.3 316.0,116',
    dates: ['2026-03-01', '2026-03-03', '2026-03-04'],
  });
});

// Four steps must reach the highest value: 4 * 4000 covers 12,345 where 4 * 3000 would not, and 4
// * 10 just meets 40. A value below 1 still gets a step of 1.
it.each([
  [12_345, 4000],
  [0.5, 1],
  [40, 10],
])('has steps that reach over %d', (highest, step) => {
  expect(holdScaleStep(highest)).toBe(step);
});

it('piles holdings up from the base line', () => {
  const { width, bars } = holdScaleBars([
    { date: '2025-12-31', name: 'a', amount: 3e8 },
    { date: '2025-12-31', name: 'b', amount: 1e8 },
    { date: '2026-03-31', name: 'b', amount: 1 },
  ]);
  // Four steps of 10,000 万元 over 152 units.
  expect([width, bars[0].x, bars[1].x]).toEqual([24, 115, 253]);
  // The first bar stands on y = 164: 3e8 yuan is three quarters of the scale, or 114 units, and
  // 1e8 adds 38 on top. A single yuan would be too thin to see, yet gets a height of 1.
  expect(bars.map(({ pieces }) => pieces.map(({ y, height }) => [y, height]))).toEqual([
    [
      [50, 114],
      [12, 38],
    ],
    [[163, 1]],
  ]);
  // Colour follows the name, not the place in the pile.
  expect(bars[0].pieces[1].color).toBe(bars[1].pieces[0].color);
});

it('lays returns out in a calendar', () => {
  // Values are running totals, so each change is the difference from the last known value before
  // it; the null day must not count as 0.
  const days = returnDays([
    point('2022-12-30', 1),
    point('2023-12-29', 2),
    point('2024-12-31', 4),
    point('2025-12-31', 7),
    point('2026-02-27', 8),
    point('2026-03-02', 8.5),
    point('2026-03-03', null),
    point('2026-03-16', 8.25),
  ]);
  const today = '2026-03-20';
  const march = dayPeriod(days, today);
  // 1 March 2026 is a Sunday, the first column, so no blanks come before it. The total is 8.25
  // less the 8 that February ended on.
  expect(march).toMatchObject({ heading: '2026年3月', offset: 0, total: 0.25 });
  // 8.5 - 8 on the 2nd, then 8.25 - 8.5 on the 16th, reaching back over the null.
  expect(march.cells.map(({ change }) => change).filter(Boolean)).toEqual([0.5, -0.25]);
  expect(march.cells[19]).toMatchObject({ label: '今', isToday: true });
  // The 21st to the 31st.
  expect(march.cells.filter(({ isFuture }) => isFuture)).toHaveLength(11);

  const year = monthPeriod(days, '2026', today);
  // 8.25 less the 7 at the end of 2025.
  expect(year.total).toBe(1.25);
  // January has no point and stays null, and the current year stops at the present month; a past
  // year has all twelve.
  expect(year.cells.map(({ label, change }) => `${label} ${change}`)).toEqual([
    '1月 null',
    '2月 1',
    '本月 0.25',
  ]);
  expect(monthPeriod(days, '2025', today).cells).toHaveLength(12);

  // Starting at place 1 leaves 2022 out of the cells, but its closing value of 1 is still the
  // base: 8.25 - 1 = 7.25.
  const years = yearPeriod(days, 1, today);
  expect(years).toMatchObject({ heading: '2023年-2026年', total: 7.25 });
  expect(years.cells.map(({ label, change }) => `${label} ${change}`)).toEqual([
    '2023 1',
    '2024 2',
    '2025 3',
    '今年 1.25',
  ]);
});

// On ten thousand yuan, 0.0123 per cent is 1.23 yuan. Null reads 0.00 when no other text is
// passed.
it.each([
  [0.0123, true, '+1.23'],
  [0.0123, false, '+0.01%'],
  [null, false, '0.00'],
])('shows a change of %s (in yuan: %s) as %s', (change, isAmount, shown) => {
  expect(changeText(change, isAmount)).toBe(shown);
});
