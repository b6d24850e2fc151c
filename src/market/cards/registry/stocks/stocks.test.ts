// @vitest-environment jsdom
import { describe, expect, it } from 'vitest';
import { dividendAxis, parseDividends } from './dividendPayout';
import { recentQuarterEnds } from './fundHolders';
import { formatHeldShares } from './FundHoldingStatisticsCard';
import { buildIndicatorBars, type IndicatorRow, parseKeyIndicators } from './keyIndicators';
import { layoutWordCloud } from './layoutWordCloud';
import { parseComposition } from './mainComposition';
import { parsePeers, type Peer, peerBars, peerMetrics } from './peerComparison';
import { checkedData, parseCloudWords } from './researchFocus';
import { parseTopBrokers } from './topTenBrokers';

const cloudReply = (Data: Record<string, unknown[]>, rest: object = {}) => ({
  State: 0,
  Results: [{ State: 0, Value: { RecordCount: 0, Object: { Data } }, ...rest }],
});

const report = (columns: unknown[][]) => ({
  code: 0,
  success: true,
  data: { success: true, recCount: columns[0].length, columns: columns.map((values) => ({ values })) },
});

describe('what a company’s sales are made of', () => {
  const segments = (
    rows: [date: string, parent: string, id: string, name: string, value: number, level: number][],
  ) =>
    cloudReply({
      ReportDate: rows.map(([date]) => date),
      ParentSubjectId: rows.map(([, parent]) => parent),
      CurrentSubjectId: rows.map(([, , id]) => id),
      CurrentSubjectName: rows.map(([, , , name]) => name),
      SubjectValue: rows.map(([, , , , value]) => value),
      SubjectLevel: rows.map(([, , , , , level]) => level),
      SubjectType: rows.map(() => 1),
    });

  it('takes the latest period that has any, and the sales below a segment', () => {
    const reply = segments([
      ['20241231', '0', 'a', 'A', 0, 1],
      ['20240630', '0', 'a', 'A', 5, 1],
      ['20240630', 'a', '1', '营业收入', 30, 2],
      ['20240630', '0', 'b', 'B', 10, 1],
    ]);
    expect(parseComposition(reply, 'cn', 'product')).toMatchObject({
      reportDate: '2024-06-30',
      total: 40,
      items: [{ name: 'A', percent: 0.75 }, { name: 'B' }],
    });
  });

  it('reads Hong Kong’s tree from its root, whose total stays its own', () => {
    const reply = segments([
      ['20241231', 'D0', 'D00001', '产品', 100, 2],
      ['20241231', 'D00001', 'x', 'X', 30, 3],
      ['20241231', 'D00001', 'y', 'Y', 50, 3],
    ]);
    const found = parseComposition(reply, 'hk', 'product');
    expect([found?.total, ...(found?.items ?? []).map(({ percent }) => percent)]).toEqual([
      100, 0.375, 0.625,
    ]);
    expect(parseComposition(reply, 'hk', 'region')).toBeNull();
  });
});

it('takes a forecast’s earnings per share from their own column', () => {
  // Period, date, then seventeen columns; the fifth holds what was earned, the twelfth what is expected.
  const columns: unknown[][] = Array.from({ length: 19 }, () => [null, null]);
  columns[0] = ['年报', '年报'];
  columns[1] = [46022, 45657];
  columns[6] = [0, '1,000'];
  columns[13] = [1200, null];
  columns[18] = ['预测', '合并报表'];
  const rows = parseKeyIndicators(report(columns), '600519.SH');
  expect(rows.map(({ date, values, yoy }) => [date, values.eps, yoy.eps])).toEqual([
    ['2024-12-31', 1000, undefined],
    ['2025-12-31', 1200, 20],
  ]);
});

describe('the bars of an indicator', () => {
  const row = (date: string, period: string, value: number, isForecast = false): IndicatorRow => ({
    date,
    period,
    isForecast,
    values: { profit: value },
    yoy: {},
  });
  const bars = (rows: IndicatorRow[]) =>
    buildIndicatorBars(rows, { key: 'profit', labelKey: '', unit: 'amount', isCumulative: true }).map(
      ({ label, segments, total }) => [label, segments, total],
    );

  it.each([
    [
      'four quarters, and a forecast behind them',
      [
        row('2024-03-31', '一季报', 10),
        row('2024-06-30', '中报', 30),
        row('2024-09-30', '三季报', 60),
        row('2024-12-31', '年报', 100),
        row('2024-12-31', '年报', 90, true),
      ],
      [
        ['2024FY', [10, 20, 30, 40], 100],
        ['2024E', [90], 90],
      ],
    ],
    ['half a year without its first quarter', [row('2025-06-30', '半年报', 30)], [['2025HY', [30], 30]]],
  ])('stack %s', (_name, rows, expected) => {
    expect(bars(rows)).toEqual(expected);
  });

  it('leave a gap in the line where nobody knows the change', () => {
    const known = { ...row('2024-12-31', '年报', 5), yoy: { profit: 0 } };
    const groups = buildIndicatorBars([row('2023-12-31', '年报', 0), known], {
      key: 'profit',
      labelKey: '',
      unit: 'amount',
    });
    expect(groups.map(({ line }) => line)).toEqual([NaN, 0]);
  });
});

it('ranks companies but not their median, and shows no value to whom it is closed', () => {
  const closed = { value: 5, noaccess: 1 };
  const reply = cloudReply({
    col_1: ['600000.sh', '中位值', '600036.SH', ''],
    col_3: ['浦发银行', '中位值', '', ''],
    col_5: [{ originalValue: 7, value: '7.00' }, 6, closed, 1],
  });
  expect(parsePeers(reply, peerMetrics[0]).map(({ rank, code, value }) => [rank, code, value])).toEqual([
    [1, '600000.SH', 7],
    [null, '中位值', 6],
    [2, '600036.SH', null],
  ]);
});

it('draws peers to both sides of zero', () => {
  const peer = (value: number | null): Peer => ({
    kind: 'company',
    code: String(value),
    name: '',
    rank: 1,
    value,
  });
  expect(peerBars([peer(30), peer(-10), peer(null), peer(0)])).toEqual([
    { left: 25, width: 75 },
    { left: 0, width: 25 },
    null,
    { left: 25, width: 0 },
  ]);
});

describe('dividends', () => {
  it.each([
    [[1, 1, 1], [0, 2], 0.4],
    [[-20, 30], [-22, 33], 11],
    [[0, 0], [-1.5, 1], 0.5],
    [[], [0, 2], 0.4],
  ])('%j lie on a round axis', (values, [min, max], step) => {
    const axis = dividendAxis(values);
    expect([axis.min, axis.max, Number((axis.ticks[1] - axis.ticks[0]).toFixed(6))]).toEqual([
      min,
      max,
      step,
    ]);
  });

  it('are none when the service says so in its way, and keep five with an amount', () => {
    const refusal = { State: 1, Exception: 'ReportErrorCode : 2031', Value: { RecordCount: 0 } };
    expect(parseDividends({ State: 0, Results: [refusal] })).toEqual([]);
    const late = { ...refusal, IsTimeOut: true };
    expect(() => parseDividends({ State: 0, Results: [late] })).toThrow('DIVIDEND_PAYOUT_REPORT_FAILED');
    const years = [2019, 2020, 2021, 2022, 2023, 2024];
    const found = parseDividends(
      cloudReply({
        ExRightsDate: [...years.map((year) => `${year}0601`), 65535],
        dividendsPerShare: [1, 2, null, 4, 5, 6, 7],
      }),
    );
    expect(found.map(({ exRightsDate }) => exRightsDate.slice(0, 4))).toEqual([
      '2024',
      '2023',
      '2022',
      '2020',
      '2019',
    ]);
  });
});

it('keeps ten brokers of each side, and none without a side or a number', () => {
  const directions = [...Array<string>(12).fill('1'), '-1', '', '-1'];
  const shares = directions.map((_, place) => (place === 14 ? '--' : -25_000));
  const found = parseTopBrokers(
    report([directions.map(() => 45292), [], directions.map((_, place) => `B${place}`), directions, shares]),
  );
  expect([found.updateDate, found.buy.length, found.sell]).toEqual([
    '2024-01-01',
    10,
    [{ name: 'B12', valueWan: 2.5 }],
  ]);
});

describe('funds', () => {
  it('report quarters that are over', () => {
    expect(recentQuarterEnds(new Date(2024, 2, 31, 10), 3)).toEqual(['20231231', '20230930', '20230630']);
    expect(recentQuarterEnds(new Date(2024, 6, 1), 1)).toEqual(['20240630']);
  });
  it.each([
    [1500, '0.15亿股'],
    [999, '999.00万股'],
    [0.5, '5000股'],
    [-3.2, '-3.20万股'],
  ])('%d ten thousand shares read %s', (wan, text) => {
    expect(formatHeldShares(wan)).toBe(text);
  });
});

describe('the words of a cloud', () => {
  it('are told once each', () => {
    const words = [' A ', 'A', '', 'B'].map((keyword) => ({ keyword, weight: '3' }));
    expect(parseCloudWords(words)).toEqual(['A', 'B'].map((keyword) => ({ keyword, weight: 3 })));
  });

  it('lie within it, none over another, the heaviest largest', () => {
    const keywords = Array.from({ length: 20 }, (_, index) => ({ keyword: `关键词${index}`, weight: index }));
    const { words, height } = layoutWordCloud(keywords, () => undefined, 320);
    expect(words.map(({ weight }) => weight)).toEqual(Array.from({ length: 15 }, (_, index) => 19 - index));
    expect([words[0].fontSize, words[14].fontSize]).toEqual([25, 11]);
    for (const [index, word] of words.entries()) {
      expect(Math.abs(word.x - 160) + word.width / 2).toBeLessThanOrEqual(160);
      expect(Math.abs(word.y - height / 2) + word.height / 2).toBeLessThanOrEqual(height / 2);
      const isFree = words
        .slice(index + 1)
        .every(
          (other) =>
            Math.abs(word.x - other.x) * 2 >= word.width + other.width ||
            Math.abs(word.y - other.y) * 2 >= word.height + other.height,
        );
      expect(isFree).toBe(true);
    }
  });
});

it('takes a refusal without words for nothing to tell', () => {
  expect(checkedData({ isSuccess: false, resultCode: '-1', data: null })).toBeNull();
  expect(() => checkedData({ isSuccess: false, resultCode: '-1', message: 'closed' })).toThrow('closed');
});
