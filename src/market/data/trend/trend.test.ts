// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { fallbackTradeTimeProfile } from '../calendar/tradeTimeProfile';
import { updateLastBar } from './lastBar';
import { buildKlineModel } from './klineModel';
import { buildMinuteModel, buildMultiDayMinuteModel } from './minuteModel';
import {
  foldYears,
  keepLastDays,
  mergeMinutes,
  toMinutePoints,
  type KlineBar,
  type MinutePoint,
} from './trendPoints';

const minute = (time: string, price: number, day = '20260105', volume = 100): MinutePoint => ({
  time,
  day,
  price,
  volume,
});
const bar = (day: string, close: number): KlineBar => ({
  time: '',
  day,
  open: 10,
  high: Math.max(10, close),
  low: Math.min(10, close),
  close,
  volume: 1,
});
const mainland = { market: 'CN', zoltCode: '600519.SH', profile: null };

it('reads the minutes that are traded, wherever the clock time stands', () => {
  const rows = [
    { TIME: '0930', MATCH: '1,500.5', HISDATE: '2026-01-05', DELTAVOLUME: '12' },
    { time: { value: Date.UTC(2026, 0, 5, 9, 31) }, timesharingprice: 1501 },
    { TIME: '1200', MATCH: '1' },
    { TIME: '0932' },
  ];
  expect(toMinutePoints(rows, mainland)).toEqual([
    { time: '0930', day: '20260105', price: 1500.5, preClose: undefined, volume: 12 },
    { time: '0931', day: '', price: 1501, preClose: undefined, volume: undefined },
  ]);
  expect(toMinutePoints([rows[2]], { ...mainland, zoltCode: 'ENI.MI' })).toHaveLength(1);
});

it('keeps what a push repeats, replaces what has moved, and begins a new day afresh', () => {
  const points = [minute('0930', 1), minute('0931', 2)];
  expect(mergeMinutes(points, [minute('0930', 1), minute('0931', 2)])).toBe(points);
  const moved = mergeMinutes(points, [minute('0931', 3), minute('0932', 4)]);
  expect(moved.map(({ price }) => price)).toEqual([1, 3, 4]);
  expect(moved[0]).toBe(points[0]);
  expect(mergeMinutes(points, [minute('0930', 9, '20260106')])).toEqual([minute('0930', 9, '20260106')]);
});

it('keeps the latest days and folds months into years', () => {
  const days = ['20260107', '', '20260105', '20260106'].map((day) => minute('0930', 1, day));
  expect(keepLastDays(days, 2).map(({ day }) => day)).toEqual(['20260107', '20260106']);
  const years = foldYears([bar('20250131', 12), bar('20250228', 8), bar('20260130', 11), bar('', 1)]);
  expect(years).toMatchObject([
    { day: '20250101', open: 10, high: 12, low: 8, close: 8, volume: 2 },
    { day: '20260101', close: 11 },
  ]);
});

it.each([
  ['day', '20260105', '2026-01-05T14:00Z', 20],
  ['day', '20260105', '2026-01-06T10:00Z', 10],
  ['day', '20260112', '2026-01-09T21:30Z', 20],
  ['week', '20260109', '2026-01-05T10:00Z', 20],
  ['week', '20260109', '2026-01-12T10:00Z', 10],
  ['month', '20260131', '2026-01-05T10:00Z', 20],
  ['year', '20260101', '2026-12-05T10:00Z', 20],
] as const)('a %s bar of %s and a quote of %s', (tab, day, time, close) => {
  const night = {
    ...fallbackTradeTimeProfile('CN'),
    sessions: [
      { start: -180, end: -60 },
      { start: 540, end: 900 },
    ],
  };
  const row = { MATCH: 20, HIGH: 21, VOLUME: 500, TIME: Date.parse(time) };
  const [updated] = updateLastBar([bar(day, 10)], row, tab, night);
  expect(updated).toMatchObject({ close, volume: close === 20 && tab === 'day' ? 500 : 1 });
});

it.each([
  ['day', '20260105', '2026-01-06T10:00Z', 19, { day: '20260106', open: 19, volume: 500 }],
  ['week', '20260109', '2026-01-12T10:00Z', 19, { day: '20260112', open: 19 }],
  ['year', '20250101', '2026-01-05T10:00Z', 19, { day: '20260101', open: 19 }],
  // Nobody has traded yet, and an old quote.
  ['day', '20260105', '2026-01-06T09:00Z', 0, undefined],
  ['day', '20260105', '2026-01-02T10:00Z', 19, undefined],
] as const)('begins the next bar behind that of a %s', (tab, day, time, open, next) => {
  const row = { MATCH: 20, OPEN: open, HIGH: 21, LOW: 18, VOLUME: 500, TIME: Date.parse(time) };
  const bars = updateLastBar([bar(day, 10)], row, tab, null);
  expect(bars[0]).toEqual(bar(day, 10));
  expect(bars[1]).toEqual(next && { time: '', high: 21, low: 18, close: 20, ...next });
});

it('draws a day around its previous close, and only the last point anew while it moves', () => {
  const input = {
    ...mainland,
    preClose: 10,
    points: [minute('0930', 10), minute('1130', 11), minute('1300', 9)],
  };
  const model = buildMinuteModel(input);
  expect(model.mapped.map(({ x }) => Math.round(x))).toEqual([0, 179, 181]);
  expect(model.ticks.map(({ value }) => value.toFixed(1))).toEqual(['11.2', '10.6', '10.0', '9.4', '8.8']);
  expect(model.mapped[0].y).toBeCloseTo(125);
  const next = buildMinuteModel(
    { ...input, points: [...input.points.slice(0, 2), minute('1300', 9.5)] },
    model,
  );
  expect(next.finished).toBe(model.finished);
  expect(next.last.line).not.toBe(model.last.line);
  const rescaled = buildMinuteModel(
    { ...input, points: [...input.points.slice(0, 2), minute('1300', 8)] },
    model,
  );
  expect(rescaled.finished[0].line).not.toBe(model.finished[0].line);
});

it('draws a new minute without drawing the hours before it anew', () => {
  const { slots } = fallbackTradeTimeProfile('CN');
  // Within the range and the volume of the first two minutes.
  const points = slots.slice(0, 230).map((time, index) => minute(time, [9, 11][index] ?? 10));
  const [before, after] = [229, 230].map((count) => points.slice(0, count));
  const model = buildMinuteModel({ ...mainland, preClose: 10, points: before });
  const next = buildMinuteModel({ ...mainland, preClose: 10, points: after }, model);
  expect(next.finished.map((piece, place) => piece === model.finished[place])).toEqual([true, true, false]);
  expect(next).toEqual(buildMinuteModel({ ...mainland, preClose: 10, points: after }));
});

it('draws days side by side, and a day without trade around its previous close', () => {
  const points = ['20260105', '20260106'].flatMap((day) => [
    minute('0930', 10, day),
    minute('1500', 11, day),
  ]);
  const model = buildMultiDayMinuteModel({ ...mainland, points });
  expect(model.mapped.map(({ x }) => x)).toEqual([0, 180, 180, 360]);
  expect(model.axisTimeLabels.map(({ text }) => text)).toEqual(['01/05', '01/06', '01/06']);
  const empty = buildMinuteModel({ ...mainland, points: [], preClose: 100 });
  expect(empty.ticks.map(({ changeRate }) => Math.round(changeRate))).toEqual([12, 6, 0, -6, -12]);
  expect(empty.axisTimeLabels.map(({ x }) => x)).toEqual([0, 180, 360]);
});

it('takes averages from bars out of sight', () => {
  const bars = Array.from({ length: 100 }, (_, index) => bar(String(index), 10));
  const model = buildKlineModel(bars, 50);
  expect(model?.mas.map(({ prices }) => prices[0])).toEqual([10, 10, 10, null]);
  expect(model?.mas[3].prices[9]).toBe(10);
  expect(model?.priceTicks.map(({ value }) => value.toFixed(3))).toEqual(['10.008', '10.000', '9.992']);
  expect(model?.axisLabels).toEqual(['50', '66', '83', '99']);
  expect(
    buildKlineModel([bar('1', NaN)].map((one) => ({ ...one, open: NaN, high: NaN, low: NaN }))),
  ).toBeNull();
});
