// @vitest-environment jsdom
import { describe, expect, it } from 'vitest';
import { formatFundChange, signedFundPercentText, fundChangeClass, percentTrendClass } from '../fundFigures';
import { parseFundCompany } from './fundCompany';
import { fundAge, parsePerformance } from './fundLoads';
import { formatRuleDate } from './FundTradingRulesCard';

const reply = (messageBody: unknown) => ({ resultCode: 200, success: true, messageBody });

it.each([
  [12.345, '+12.35%', 'is-up'],
  ['-0.5', '-0.50%', 'is-down'],
  [0, '0.00%', 'is-flat'],
  ['abc', '--', ''],
  [1.7e300, '--', ''],
  [null, '--', ''],
])('writes a change of %s as %s', (value, text, className) => {
  expect([formatFundChange(value), fundChangeClass(value)]).toEqual([text, className]);
});

it('takes the direction from the gateway where the text has no number', () => {
  expect(signedFundPercentText('1,234.5%')).toBe('+1234.50%');
  expect(['--', '-1%'].map((text) => percentTrendClass(text, 'down'))).toEqual(['is-down', 'is-down']);
  expect(percentTrendClass('')).toBe('is-flat');
});

it.each([
  ['2015-02-28', '2026-03-05', { years: 11, days: 5 }],
  ['2024-02-29', '2025-02-28', { years: 0, days: 365 }],
  ['2024-02-29', '2025-03-01', { years: 1, days: 0 }],
  ['2026-03-06', '2026-03-05', null],
  ['2025-13-05', '2026-03-05', null],
  ['2015/02/28', '2026-03-05', null],
])('reckons the age of a fund from %s on %s', (start, now, age) => {
  expect(fundAge(start, new Date(`${now}T10:00:00`))).toEqual(age);
});

describe('what a fund has earned', () => {
  it.each([
    [
      'shows all periods as soon as one is known',
      'periodic',
      { yearChange: 3 },
      '近1周 近1月 近3月 近6月 近1年',
    ],
    ['shows none without any', 'periodic', { yearChange: '' }, ''],
    [
      'leaves out years without a name or a figure',
      'annual',
      [{ year: 2023, annualReturn: 1 }, { annualReturn: 2 }, { year: 2022 }],
      '2023年',
    ],
    ['needs only one of the plans', 'aip', { strategyIndex: { latestYearBenifit: 4 } }, '近1年'],
  ] as const)('%s', (_name, tab, body, periods) => {
    const rows = parsePerformance[tab](reply(body));
    expect(rows.map(({ period }) => period).join(' ')).toBe(periods);
  });

  it.each([
    ['FUND_UPSTREAM_ERROR', { resultCode: 0, messageBody: {} }],
    ['FUND_RESPONSE_INVALID', reply([])],
    ['FUND_RESPONSE_INVALID', reply(null)],
  ])('fails with %s', (failure, given) => {
    expect(() => parsePerformance.periodic(given)).toThrow(failure);
  });
});

it('reads a company, whose tags may come as a text', () => {
  const company = parseFundCompany(
    reply({
      companyName: ' 易方达 ',
      tags: '["a","b"," ","c","d"]',
      operatingRevenue: '1,234,567',
      scaleRank: '3/160',
    }),
  );
  expect(company).toMatchObject({ name: '易方达', logoUrl: '', tags: ['a', 'b', 'c'] });
  expect(company?.metrics.map(({ value }) => value)).toEqual([undefined, 1234567, undefined, undefined]);
  expect(parseFundCompany(reply({ tags: 'no list' }))?.tags).toEqual([]);
  expect(() => parseFundCompany({ ...reply({}), success: false, message: ' not today ' })).toThrow(
    'not today',
  );
});

it.each([
  ['2026-03-10', 'zh-CN', '03-10(星期二)'],
  ['2026-03-10', 'en-US', '03-10(Tuesday)'],
  ['soon', 'zh-CN', 'soon'],
  ['', 'zh-CN', '--'],
] as const)('names the weekday of %s in %s', (date, language, text) => {
  expect(formatRuleDate(date, language)).toBe(text);
});
