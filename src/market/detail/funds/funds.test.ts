// @vitest-environment jsdom
import { expect, it, vi } from 'vitest';
import {
  buildFundManagerRequests,
  currentManagers,
  invalidateFundManagerCard,
  loadFundManagerCard,
} from './fundManagers';
import { chooseSeries, fundYieldAxis, valuesOn } from './fundPerformance';
import { formatFundQuoteValue } from './fundQuoteGrids';
import { loadFundPriceCard, loadFundTags, toReportDate } from './fundReports';

type Columns = Record<string, unknown[]>;
const table = (columns: Columns, information = '') => ({
  code: 0,
  success: true,
  data: {
    success: !information,
    information,
    recCount: Object.values(columns)[0]?.length ?? 0,
    columnNames: Object.keys(columns),
    columns: Object.values(columns).map((values) => ({ values })),
  },
});

/** Answers commands by the first name in them. */
function serve(replies: Record<string, object | number>) {
  const asked: string[] = [];
  vi.stubGlobal('fetch', (_url: string, { body }: RequestInit) => {
    const { command } = JSON.parse(String(body)) as { command: string };
    asked.push(command);
    const [, reply = 500] = Object.entries(replies).find(([name]) => command.includes(name)) ?? [];
    return Promise.resolve(
      typeof reply === 'number' ? new Response('{}', { status: reply }) : Response.json(reply),
    );
  });
  return asked;
}

it.each([
  [45_000, '2023-03-15'],
  [20_240_131, '2024-01-31'],
  ['2024-01-31 15:00', '2024-01-31'],
  [65_535, ''],
  ['soon', ''],
])('reads the day %s', (value, day) => expect(toReportDate(value)).toBe(day));

it.each([
  ['volume', 12_345, '1.23万'],
  ['volume', 999, '999'],
  ['turnoverRate', 0.5, '0.50%'],
  ['iopv', '1.2300', '1.23'],
  ['open', '--', '--'],
])('shows %s %s as %s', (key, value, shown) => expect(formatFundQuoteValue(key, value)).toBe(shown));

it('works out the change of a net value, and asks again after a failure', async () => {
  serve({});
  expect(await loadFundPriceCard({ zoltCode: 'a.of' })).toBeNull();
  serve({ FundInfo21: table({ _lastestNetValue: [2], _lastestRatio: [1.5], x: [null], y: [45_000] }) });
  expect(await loadFundPriceCard({ zoltCode: 'a.of' })).toMatchObject({
    change: 0.03,
    navDate: '2023-03-15',
  });
  const names = Object.fromEntries(Array.from({ length: 17 }, (_, index) => [index + 20, []]));
  serve({ FundTag21: table({ ...names, a: ['A', ''], b: ['B', 'C'] }) });
  expect(await loadFundTags({ zoltCode: 'a.of' })).toEqual(['A', 'B', 'C']);
});

it.each([
  [
    [5, -3],
    [-10, -5, 0, 5, 10],
  ],
  [[], [-10, -5, 0, 5, 10]],
  [
    [30, 45],
    [-10, 5, 20, 35, 50],
  ],
])('puts round per cents around %j', (values, ticks) => expect(fundYieldAxis(values).ticks).toEqual(ticks));

it('takes what isn’t the fund for the comparison', () => {
  const [index, fund] = ['000300.SH', 'This Fund'].map((name) => ({ name, title: name, points: [] }));
  expect(chooseSeries([index, fund])).toEqual({ own: fund, other: index });
});

it('reads the index on the fund’s own days', () => {
  const on = (...days: number[]) => days.map((day) => ({ date: '', serialDate: day, value: 10 * day }));
  // Younger than the index, and open on other days.
  expect(valuesOn(on(3, 5, 8), on(1, 2, 3, 4, 6, 7))).toEqual([30, 40, 70]);
  expect(valuesOn(on(3), [])).toEqual([]);
});

const managers = {
  _fundManager: ['Ann', 'Ben', 'Cid'],
  _termDate: [20_190_315, 43_539, '--'],
  _dimmissionDate: ['2020-01-01', '--', ''],
  _totalReturn: ['1', '1,234.5%', '--'],
  ...Object.fromEntries(
    '_annualReturn _rank _returnExceed _hisManagerNo _avgWorkYears _zoltCode'
      .split(' ')
      .map((name) => [name, []]),
  ),
  _manageID: ['1', '2', '3'],
  _managerYears: [1, 2, 3],
};

it('knows today’s managers, the last one first, with what other reports say of them', async () => {
  const replies = {
    ChangeOfFundManagers23: table(managers),
    FundManagerImageInfo: 500,
    BasicInformation23: table({
      _fundManagerId: ['2'],
      _fundManagerName: [''],
      _resume: ['r'],
      _investManagerYearLimit: ['--'],
    }),
    FundAwardInfomation24: table({
      ...Object.fromEntries([1, 2, 3, 4, 5, 6, 7].map((n) => [`c${n}`, []])),
      id: ['2', '2', '9'],
    }),
    FundManager21: table({ isREITsHide: ['0', '1'] }),
  };
  const asked = serve(replies);
  const card = await loadFundManagerCard({ zoltCode: 'b.of' });
  expect(card).toMatchObject({
    isReits: true,
    managers: [
      { name: 'Cid', startDate: '', totalDays: null, termReturn: null },
      {
        name: 'Ben',
        startDate: '2019-03-15',
        termReturn: 1234.5,
        resume: 'r',
        managerYears: 2,
        awardCount: 2,
      },
    ],
  });
  expect(asked).toHaveLength(5);
  // The pictures were missing: all but the managers is asked for again.
  serve({ ...replies, FundManagerImageInfo: table({ managerId: ['3'], imageId: ['p'] }) });
  expect((await loadFundManagerCard({ zoltCode: 'b.of' })).managers[0].imageId).toBe('p');

  invalidateFundManagerCard('b.of');
  serve({ ChangeOfFundManagers23: table({}, 'no right') });
  await expect(loadFundManagerCard({ zoltCode: 'b.of' })).rejects.toThrow('no right');
  expect(currentManagers([])).toEqual([]);
  expect(() => buildFundManagerRequests({ zoltCode: ' ' })).toThrow('INVALID_FUND_MANAGER_REQUEST');
});
