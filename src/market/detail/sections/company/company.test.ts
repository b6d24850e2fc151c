// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { parseProfessions, parseSalaries, toReportDateKey } from './employees';
import { companyMarketOf } from './loadCompanyIntroduction';
import { niceAxis } from './niceAxis';

/** As the service sends a table: column by column. */
const reply = (rows: Record<string, unknown>[]) => {
  // Columns are named after the first row, so there must be at least one row, and further rows
  // need the same keys.
  const names = Object.keys(rows[0]);
  const Data = Object.fromEntries(names.map((name) => [name, rows.map((row) => row[name])]));
  return { State: 0, Results: [{ State: 0, Value: { RecordCount: rows.length, Object: { Data } } }] };
};

const staff = (ParentCode: string, ReportDate: unknown, Subject: string, EmployeeNum: number) => ({
  ParentCode,
  ReportDate,
  Subject,
  EmployeeNum,
});

// In the first case the June row drops out as older and 驾驶员 as no standard profession, which
// leaves 30 and 10 of 40: 0.75 and 0.25. In the second, a single row under the company's own code
// shuts out the standard ones.
it.each([
  [
    'the last report of a year, by the usual professions',
    [
      staff('1', '20230630', '技术人员', 99),
      staff('1', '2023-12-31', '技术人员', 30),
      staff('1', '2023-12-31', '其他', 10),
      staff('1', '2023-12-31', '驾驶员', 5),
    ],
    { 生产人员: 0, 技术人员: 0.75, 其他专业: 0.25 },
  ],
  [
    'a company’s own professions, where it lists them',
    [staff('1', '2023', '技术人员', 30), staff('215001000', '2023', '飞行员', 4)],
    { 飞行员: 1 },
  ],
])('counts %s', (_name, rows, expected) => {
  const shares = parseProfessions(reply(rows)).map(({ name, percent }) => [name, percent]);
  // Only the named shares are compared; the next line checks the length, six standard professions
  // or one of the company's own.
  expect(Object.fromEntries(shares)).toMatchObject(expected);
  expect(shares.length === 6 || shares.length === 1).toBe(true);
});

it('works out what each employee brings in, never rounding down', () => {
  // The day count 45291 stands for 2023-12-31. Income of 10 over 3 people is 3.333…, which becomes
  // 3.34.
  const year = { EndDate: 45_291, StaffNumber: 3, BusinessIncome: 10, NetProfit: null, AvgBenefits: 1.5 };
  // With no staff nothing can be shared out, so revenue is null, but the salary comes per head
  // already and stays. This row is given last and must be sorted first.
  const rows = [year, { ...year, EndDate: '2022', StaffNumber: 0 }];
  expect(parseSalaries(reply(rows))).toEqual([
    { year: '2022', avgRevenue: null, avgProfit: null, avgSalary: 1.5 },
    { year: '2023', avgRevenue: 3.34, avgProfit: null, avgSalary: 1.5 },
  ]);
  expect(toReportDateKey('soon')).toBeNull();
});

it.each([
  ['920001.BJ', 'cn'],
  ['x.us', 'hk us'],
  ['2330.TW', 'unsupported'],
])('knows whose service tells of %s', (code, markets) => {
  // Where two markets are listed, either one passes.
  expect(markets.split(' ')).toContain(companyMarketOf(code));
});

// Covers no values at all, values without any spread, and an ordinary range that is widened to
// whole steps.
it.each([
  [[], [0, 1]],
  [
    [0, 0],
    [-1.2, -0.8, -0.4, 0, 0.4, 0.8, 1.2],
  ],
  [
    [3, 11.5],
    [2, 4, 6, 8, 10, 12],
  ],
])('puts round numbers around %j', (values, ticks) => {
  expect(niceAxis(values).ticks).toEqual(ticks);
});
