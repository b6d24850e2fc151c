// @vitest-environment jsdom
import { describe, expect, it } from 'vitest';
import { connectNetInflow, formatConnectAmount, parseConnectHoldings } from './connect/connectHoldings';
import { readInstitutionView } from './institutions/institutionView';
import { formatManagementFigure, managementPeople } from './management/managementPeople';
import { formatMarginAmount, marginAxisUnit } from './margin/marginAmounts';
import { isAShareCode, parseMarginReply } from './margin/marginFinancing';
import { combineShareholderData, formatAverageHolding, formatHolderCount } from './shareholders/shareholders';
import { parseShortSellingReply, shortCloseAxisScale } from './shorts/shortSelling';
import { fillFourWeeks, parseValuationSeries, valuationTicks } from './valuation/valuation';

const replyOf = (Data: object, more: object = {}) => ({
  State: 0,
  Results: [{ State: 0, IsTimeOut: false, Value: { Object: { Data, ...more } } }],
});
const day = (number: number) => `202401${String(number).padStart(2, '0')}`;

describe('trading on credit', () => {
  const days = Array.from({ length: 30 }, (_, back) => day(30 - back));
  const marginReply = (columns: object, RecordCount = 30) => ({
    State: 0,
    Results: [{ State: 0, Value: { RecordCount, Object: { Data: columns } } }],
  });

  it.each([
    [' 600000.sh ', true],
    ['300750.SZ', true],
    ['830799.BJ', true],
    ['900901.SH', false],
    ['510300.SH', false],
    ['0700.HK', false],
    [undefined, false],
  ])('knows whether %j is a mainland share', (code, isShare) => {
    expect(isAShareCode(code)).toBe(isShare);
  });

  it('takes the newest three weeks, and sums only what is whole', () => {
    const net = days.map((_, back) => (back === 12 ? null : 10));
    const { rows, summary } = parseMarginReply(marginReply({ _date: days, _netBoughtMoney: net }));
    expect([rows.length, rows[0].date, rows[20].date]).toEqual([21, '2024-01-10', '2024-01-30']);
    expect(summary).toMatchObject({ latestNet: 10, net5: 50, net10: 100, net20: undefined });
  });

  const notTraded = {
    State: 9999,
    CacheState: -403,
    IsTimeOut: false,
    Value: { RecordCount: 0, TotalCount: 0, Object: null },
  };
  it.each([
    ['a share that is not traded on credit', { State: 0, Results: [notTraded] }, []],
    ['an empty answer', marginReply({}, 0), []],
    ['a failure', { State: 0, Results: [{ ...notTraded, IsTimeOut: undefined }] }, '融资融券数据请求失败'],
    ['columns too short', marginReply({ _date: days, _close: [1] }), '融资融券数据响应缺少有效列'],
  ])('reads %s', (_, reply, outcome) => {
    if (typeof outcome === 'string') expect(() => parseMarginReply(reply)).toThrow(outcome);
    else expect(parseMarginReply(reply)).toMatchObject({ rows: outcome, hasData: false });
  });

  it('writes amounts in each language, and short axis labels', () => {
    expect(formatMarginAmount(123_456_789)).toBe('1.23亿');
    expect(formatMarginAmount(-56_000)).toBe('-5.60万');
    expect(formatMarginAmount(1_234_567, ' shares', 'en-US')).toBe('1.23M shares');
    expect(formatMarginAmount(undefined)).toBe('--');
    expect(marginAxisUnit([5e7, undefined], 'zh-CN')).toEqual({ divisor: 1e8, unit: '亿' });
    expect(marginAxisUnit([30_000], 'zh-CN', '股')).toEqual({ divisor: 1e4, unit: '万股' });
  });
});

it('lists the board before the managers, and nobody else', () => {
  const person = (_name: string, positionCode: unknown, type: number, showOrder?: number) => ({
    _name,
    positionCode,
    type,
    showOrder,
  });
  const people = managementPeople([
    person('manager', ['0201', '0301'], 1, 1),
    person('last', '0101', 0),
    person('chair', '0101', 0, 0),
    person('supervisor', ['0301', '0201'], 0, 0),
    person(' ', '0101', 0, 0),
  ]);
  expect(people.map(({ name }) => name)).toEqual(['chair', 'last', 'manager']);
  expect([123_456_789_012, 56_789, 9999, 0, '5'].map(formatManagementFigure)).toEqual([
    '1,234.57亿',
    '6万',
    '9,999',
    '--',
    '--',
  ]);
});

it('tells prices from the service’s words for none', () => {
  const point = (zratingTargetPrice: number, dqClose?: number) => ({
    date: '20240105',
    ratingTargetPriceMax: 12,
    ratingTargetPriceMin: 8,
    zratingTargetPrice,
    dqClose,
  });
  const view = readInstitutionView({
    instViewPointDetailInfosList: [{ ratingTargetPrice: Number.MAX_VALUE, newZratingAvg: '1.25' }],
    targetPriceChangeInfoResponse: { targetPriceChangeInfoList: [point(0, 9), point(10)] },
  });
  expect(view.targetPrice).toBeUndefined();
  expect(view.latestRating).toEqual({ label: '', value: 1.25 });
  expect(view.targetPoints).toEqual([
    { date: '2024-01-05', max: 12, min: 8, consensus: 10, close: undefined },
  ]);
});

it('adds up what mainland investors bought, at the prices of each day', () => {
  const Date = Array.from({ length: 23 }, (_, back) => 45_322 - back);
  const rows = parseConnectHoldings(
    replyOf({
      Date,
      Close: Date.map(() => 2),
      HoldingChange: Date.map((_, back) => (back === 1 ? null : 100)),
    }),
  );
  expect([rows.length, rows[19].date]).toEqual([20, '2024-01-31']);
  expect([5, 20].map((days) => connectNetInflow(rows, days))).toEqual([800, 3800]);
  expect(parseConnectHoldings(replyOf({ Date }))).toEqual([]);
  expect([1e8, 150_000_000, -56_789, 0].map(formatConnectAmount)).toEqual(['1亿', '1.5亿', '-6万', '--']);
});

describe('shareholders', () => {
  const arrived = (value: unknown) => ({ status: 'fulfilled', value }) as const;
  const failed = { status: 'rejected', reason: new Error('503') } as const;
  const numbers = arrived(replyOf({ col_1: [day(1)], col_3: [123_456], col_5: [12_000] }));
  const ends = Array.from({ length: 9 }, (_, period) => day(20 - 2 * period));
  const institutions = arrived(
    replyOf({ date: ends, totalOfProportion: ends.map((_, period) => 50 - period) }),
  );

  it('shows the seven newest reports with the last close before each', () => {
    const prices = arrived(replyOf({ col_1: [day(19), day(9)], col_3: [11, 10] }));
    const model = combineShareholderData([numbers, institutions, prices]);
    expect(model.institutionRows.map(({ close }) => close)).toEqual([undefined, 10, 10, 10, 10, 10, 11]);
    expect(model).toMatchObject({ composition: { total: 50, fund: undefined }, partialFailure: false });
  });

  it.each([
    ['prices are missing', [numbers, institutions, failed], { hasData: true, partialFailure: true }],
    ['all have failed', [failed, failed, failed], { hasData: false, partialFailure: true }],
    [
      'one answers with a failure',
      [numbers, arrived({ State: 1 }), failed],
      { hasData: true, partialFailure: true },
    ],
  ])('tells when %s', (_, settled, outcome) => {
    expect(combineShareholderData(settled)).toMatchObject(outcome);
  });

  it('writes how many there are', () => {
    expect([123_456, 8532].map((count) => formatHolderCount(count, 'zh-CN'))).toEqual(['12.35万', '8,532户']);
    expect(formatHolderCount(8532, 'en-US')).toBe('8,532Holders');
    expect([12_000, 432.6].map((count) => formatAverageHolding(count, 'zh-CN'))).toEqual(['1.2万', '433股']);
  });
});

describe('short selling', () => {
  const cells = (date: unknown, ratio: unknown) => [0, date, 5000, 0, 0, 0, 10.5, 0, 0, 0, 0, ratio];

  it('reads whole days, from the matrix where there is one', () => {
    const rows = parseShortSellingReply(
      replyOf(
        { col_2: [day(9)] },
        { reportBodyMatrix: [cells(45_418, 12), cells('20240103', 9), cells(day(4), null), cells(null, 1)] },
      ),
    );
    expect(rows.map(({ date, shortRatio }) => [date, shortRatio])).toEqual([
      ['2024-01-03', 9],
      ['2024-05-06', 12],
    ]);
  });

  it.each([
    [[10.2, 11.5, 12.8], { min: 9, max: 13, interval: 1 }],
    [[50], { min: 45, max: 55, interval: 2.5 }],
  ])('puts a round axis around %j', (closes, scale) => {
    expect(shortCloseAxisScale(closes)).toEqual(scale);
  });
});

describe('valuation', () => {
  it('reads a column that begins with its mean, and one that tells only averages', () => {
    const date = [null, null, 45_292, 45_293, 45_294, 45_295];
    expect(parseValuationSeries({ date, pe: [12.5, 3.1, 10, 11, 1e100, 14] }, 0, false)).toEqual({
      dates: ['2024-01-01', '2024-01-02', '2024-01-04'],
      values: [10, 11, 14],
      avg: 12.5,
      std: 3.1,
    });
    expect(parseValuationSeries({ endDate: [45_292, 45_299], peAvg: [10, 12] }, 0, true)).toMatchObject({
      values: [10, 12],
      avg: 11,
      std: 1,
    });
  });

  it('covers four weeks at least, with round ticks', () => {
    const days = fillFourWeeks(['2024-01-01', '2024-01-02', '2024-01-03']);
    expect([days.length, days[days.length - 1]]).toEqual([29, '2024-01-29']);
    const ticksOf = (...values: number[]) => valuationTicks(values).map(({ text }) => text);
    expect(ticksOf(10.2, 14.8)).toEqual(['9', '10', '11', '12', '13', '14', '15', '16']);
    // Steps of 2.5 would look unequal without their half.
    expect(ticksOf(10, 18)).toEqual(['7.5', '10.0', '12.5', '15.0', '17.5', '20.0']);
  });
});
