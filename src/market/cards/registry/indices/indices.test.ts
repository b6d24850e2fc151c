// @vitest-environment jsdom
import { describe, expect, it } from 'vitest';
import { parseIndexFacts } from './IndexBaseInfoCard';
import { parseForecast } from './IndexEarningsForecastCard';
import { parsePePb, summarize } from './indexPePb';
import { parseIndexRewards } from './indexRewards';

const NO_NUMBER = 1.7976931348623157e308;

const report = (columns: unknown[][], columnNames?: string[]) => ({
  code: 0,
  success: true,
  data: {
    success: true,
    recCount: columns[0]?.length,
    columnNames,
    columns: columns.map((values) => ({ values })),
  },
});

describe('an index against its own past', () => {
  const days = parsePePb(
    report([
      [45292, 45293, 45294, 45295, ''],
      ['3,400.5', 3410, null, 3420, 1],
      ['--', 10, NO_NUMBER, 20, 1],
      [1, 0, null, 2, 1],
    ]),
  );

  it('has the ratio of the day before where one is missing, unless that was nothing', () => {
    expect(days.map(({ date, pe, pb }) => [date, pe, pb])).toEqual([
      ['2024-01-01', null, 1],
      ['2024-01-02', 10, 0],
      ['2024-01-03', 10, null],
      ['2024-01-04', 20, 2],
    ]);
  });

  it('is summed up over the days that have a ratio', () => {
    expect(summarize(days, 'pe')).toMatchObject({
      current: 20,
      position: 100,
      close: 3420,
      max: 20,
      min: 10,
    });
    expect(summarize(days, 'pb').days).toHaveLength(2);
  });
});

it('compares an index with those that the report names', () => {
  const column = (place: number) => {
    if (place === 1) return ['1,234.5', 1, 2, '--', 9];
    if (place === 21) return ['000905.SH', '', '', '000300.SH', ''];
    return place === 22 ? ['中证500', '', '某指数', '沪深300', ''] : [];
  };
  const found = parseIndexRewards(report(Array.from({ length: 25 }, (_, place) => column(place))));
  expect(found.map(({ name, returns }) => [name, returns[0]])).toEqual([
    ['中证500', 1234.5],
    ['沪深300', undefined],
  ]);
});

it('leaves a gap where a year has no figure, whatever stands beside it', () => {
  const [year] = parseForecast(report([['2025E'], [null], [7]], ['_year', '_PEG', '_PE']));
  expect(year).toMatchObject({ year: '2025E', figures: { _PEG: undefined, _PE: 7 } });
});

it('reads the facts of an index by their places when they have no names', () => {
  const columns = [
    '沪深300',
    'CSI 300',
    '000300.SH',
    '',
    38352,
    1000,
    0,
    '中证',
    '市值',
    '',
    300,
    '概要： 大盘',
  ];
  expect(parseIndexFacts(report(columns.map((value) => [value])))).toEqual([
    '沪深300',
    '000300.SH',
    '2004-12-31',
    '1000',
    '市值',
    '中证',
    '300',
    '大盘',
  ]);
});
