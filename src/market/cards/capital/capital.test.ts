// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { computeChipChart, computeChipStats, decayChips } from './chipDistribution';
import { type ChipKline, chipKlineParser, type ChipMarket, mergeKlines } from './chipKlines';
import { layPie, spreadLabels } from './layPie';
import { formatMoneyFlowDate, pickValueColumn, readLiveFlow, withLiveFlow } from './moneyFlow';

beforeEach(() => void vi.useFakeTimers({ now: new Date(2026, 0, 17, 10) }));
afterEach(() => void vi.useRealTimers());

const row = (cells: object) => ({ _date: '20260115', MATCH: 10, HIGH: 10.2, LOW: 9.8, ...cells });
const info = { floatCapital: 1e8, adrRate: 1 };

it.each<[string, ChipMarket, object, Partial<ChipKline>]>([
  ['lots of a hundred shares', 'mainland', { VOLUME: 1e3, TURNOVER: 1e6 }, { volume: 1e5, avgPrice: 10 }],
  ['shares', 'mainland', { VOLUME: '1,234,567', TURNOVER: 0 }, { turnoverRate: expect.closeTo(1.2346, 6) }],
  [
    'an average within the day',
    'hongkong',
    { VOLUME: 1e6, TURNOVER: 9_900_000 },
    { avgPrice: expect.closeTo(9.9, 6) },
  ],
  ['the feed’s rate elsewhere', 'other', { VOLUME: 1e6, CHANGEHANDRATE: '0.5%' }, { turnoverRate: 0.5 }],
  ['a flagged price', 'mainland', { OPEN: { value: '7', invalid: 1 } }, { open: 10 }],
  ['a date with a time', 'mainland', { _date: '2026-01-14 15:00' }, { date: '20260114' }],
])('reads %s', (_name, market, cells, expected) => {
  expect(chipKlineParser(market, info)([row(cells)])).toEqual([expect.objectContaining(expected)]);
});

it('keeps a list of days that a push only repeats, and sorts in what is new', () => {
  const parse = chipKlineParser('mainland', info);
  const read = (...rows: object[]) => parse(rows.map(row));
  const held = read({}, { _date: '20260114' }, { _date: '2026' }, { MATCH: '--' });
  expect(held.map(({ date }) => date)).toEqual(['20260114', '20260115']);
  expect(mergeKlines(held, read({}))).toBe(held);
  const merged = mergeKlines(held, read({ _date: '20260116' }, { _date: '20260114', MATCH: 9.9 }));
  expect(merged.map(({ close }) => close)).toEqual([9.9, 10, 10]);
  expect(merged[1]).toBe(held[1]);
});

const day = (price: number, turnoverRate = 10, reach = 0): ChipKline => ({
  date: '',
  open: price,
  high: price + reach,
  low: price - reach,
  close: price,
  avgPrice: price,
  volume: 0,
  amount: 0,
  turnoverRate,
});
const chipsOf = (days: ChipKline[]) => {
  const widths = decayChips(days);
  return { widths, chart: computeChipChart(days, widths), stats: computeChipStats(days, widths) };
};

it('hands chips on from day to day', () => {
  // The same price: half of 100 is handed on, then a fifth of both.
  const three = chipsOf([day(10), day(10, 50), day(10, 20)]).widths;
  expect(Array.from(three, (width) => width.toFixed(5))).toEqual(['40.00000', '40.00000', '20.00000']);
  const { widths, stats } = chipsOf([day(10), day(11, 150)]);
  expect(widths[0]).toBeCloseTo(0.0001);
  // All that was sold for 10 is now spread over the way from there to 11.
  expect(widths[1]).toBeCloseTo((100 * 0.01) / 1.01);
  expect(stats?.superRatio).toBe(100);
});

it('finds the peak, the costs and the ages of a history', () => {
  const old = Array.from({ length: 110 }, () => day(20, 1, 1));
  const { chart, stats } = chipsOf([...old, ...Array.from({ length: 20 }, () => day(10, 1, 1))]);
  expect(chart?.minPrice).toBe(9);
  expect(chart?.chipMaxPrice).toBeCloseTo(10);
  // What was bought for 20 lies outside the last twenty days, but counts in the statistics.
  expect(chart?.buckets.every(({ long }) => long === 0)).toBe(true);
  expect(stats?.avgCost).toBeCloseTo(18.18, 1);
  expect(stats?.longRatio).toBeGreaterThan(30);
  // A twentieth of all chips lies below 9 + √0.55, another one above 21 − √0.122.
  expect(stats?.cost90Low).toBeCloseTo(9.74, 1);
  expect(stats?.cost90High).toBeCloseTo(20.65, 1);
});

it.each([
  ['no days', [], null],
  ['days without a price', [day(0)], null],
  ['a single price', [day(8), day(8)], { cost90Low: 8, cost70High: 8, concentration90: 0, superRatio: 100 }],
])('tells the statistics of %s', (_name, days, expected) => {
  const { stats } = chipsOf(days);
  if (expected) expect(stats).toMatchObject(expected);
  else expect(stats).toBeNull();
});

it('draws a ring clockwise from its top, and a whole one too', () => {
  const [left, right] = layPie([
    { value: 5, colour: 'red' },
    { value: 0, colour: 'grey' },
    { value: 5, colour: 'green' },
  ]);
  expect(left).toMatchObject({ colour: 'green', text: { percent: '50.00%', place: { x: 40, y: 120 } } });
  expect(right.path).toBe('M170.00 40.00A80 80 0 0 1 170.00 200.00L170.00 170.00A50 50 0 0 0 170.00 70.00Z');
  expect(right.line).toBe('250.00 120.00 254.00 120 294 120');
  expect(layPie([{ value: 5, colour: 'red' }])[0].path).toMatch(/^M170.00 40.00A80 80 0 1 1 169.92 40.00/);
});

it.each([
  ['apart', [30, 40, 200], [30, 54, 200]],
  ['up from the edge', [190, 200, 230], [168, 192, 216]],
])('moves labels %s', (_name, wanted, places) => expect(spreadLabels(wanted)).toEqual(places));

it.each([
  [45306, '01-15'],
  ['45306', '01-15'],
  ['2024/1/5', '01-05'],
  ['20240115', '01-15'],
  ['2024-01-15', '01-15'],
  [(Date.UTC(2024, 0, 15, 12) - Date.UTC(1904, 0, 1)) / 1000, '01-15'],
  ['--', ''],
  [null, ''],
])('reads the date %s', (cell, date) => expect(formatMoneyFlowDate(cell)).toBe(date));

it.each([
  ['numbers, not the dates before them', [[45306], ['x'], [null, 5]], 'DOUBLE', 2],
  ['texts that are numbers', [['20240115'], ['1.5', '2'], ['600519.SH']], 'STRING', 1],
  ['texts alone', [['a'], ['b'], ['c'], ['d']], 'STRING', 2],
])('takes the values from %s', (_name, columns, dataType, index) =>
  expect(pickValueColumn(columns.map((values) => ({ values, dataType })))).toBe(index),
);

it('puts what the feed tells on its own day: on Saturdays that is still Friday', () => {
  const friday = { date: '01-16', netFlow: 1, close: 10 };
  const feed = { ZIND_L2_AMOUNT1_IN: 9, ZIND_L2_AMOUNT2_OUT: 4, MATCH: 11 };
  const live = readLiveFlow({ ...feed, TIME: Date.UTC(2026, 0, 16, 15) });
  expect(live).toEqual({ date: '01-16', netFlow: 5, close: 11 });
  const thursday = { ...friday, date: '01-15' };
  expect(withLiveFlow([thursday, friday], live)).toEqual([thursday, live]);
  expect(withLiveFlow([thursday], live)).toEqual([thursday, live]);
  const dayAt = (TIME: number) => readLiveFlow({ ...feed, TIME })?.date;
  expect([Date.UTC(2026, 0, 16, 15) / 1000, 93_005, 0].map(dayAt)).toEqual(['01-16', '01-17', '01-17']);
  expect(readLiveFlow({ MATCH: 11 })).toBeUndefined();
});
