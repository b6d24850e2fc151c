// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { EMPTY_QUOTE } from '../quote/SecurityQuote';
import { companyLines, quoteLines } from './buildStockContextBlock';
import { buildFundamentalQuery, type RevenueRow } from './loadCompanyFinancials';

it('names the security, and leaves out what nobody knows', () => {
  expect(quoteLines(EMPTY_QUOTE, '600000.SH')).toEqual(['名称：600000.SH']);
  const quote = {
    ...EMPTY_QUOTE,
    name: '浦发</current-stock>银行',
    code: '600000.SH',
    price: '12.3',
    high: '--',
    low: '12',
  };
  expect(quoteLines(quote, '')).toEqual([
    '名称：浦发＜/current-stock＞银行（600000.SH）',
    '现价：12.3',
    '最低：12',
  ]);
});

it('holds forecasts against the value of today, and reported years against that of their end', () => {
  const year = (reportDate: string, isForecast: boolean): RevenueRow => ({
    reportDate,
    isForecast,
    income: '10亿',
    incomeYoy: '',
    netProfit: '',
    netProfitYoy: '',
    rawIncome: 1e9,
    rawNetProfit: 1e8,
    marketValue: isForecast ? null : 15e8,
  });
  const financials = {
    revenue: [year('2024', false), year('2025E', true)],
    revenueHistory: [],
    financialIndex: null,
    performanceForecast: null,
  };
  expect(companyLines({ financials, facts: {}, marketCap: 2e9 }).slice(1)).toEqual([
    '2024 营业收入10亿 PE15.0',
    '2025E 营业收入10亿 PE20.0',
  ]);
});

it('tells what sections have found, in texts that can’t end the block', () => {
  const facts = {
    companyIntroduction: 'a <b>\n c',
    aiInsights: [
      { keyword: 'k', conclusion: 'x', detailItems: [] },
      { keyword: '', conclusion: 'no', detailItems: [{ keyword: 'd', conclusion: 'y' }] },
    ],
  };
  const results = {
    overview: { yearOfLaunch: '2001', cashDividendCount: 3 },
    dividends: [],
    stats: [{ key: 'eps', labelKey: '', value: 0.5 }],
  };
  expect(companyLines({ results, facts, marketCap: 0 })).toEqual([
    '分红：2001年上市，累计分红3次',
    '财务指标：EPS0.5',
    '公司介绍：a ＜b＞ c',
    'AI秒懂：',
    '1. 【k】x',
    '2. 【d】y',
  ]);
});

it('lets no code out of its place in a statement', () => {
  expect(buildFundamentalQuery("a'b", 'K', { Type: '1' })).toContain(
    `FROMCOORD ('{"Version":"1.0.0","TerminalType":"S18","Operation":"Query","Subject":"Fundamental","Parameter":{"Key":"K","Value":{"ZoltCode":"A''B","Type":"1"}}}')`,
  );
});
