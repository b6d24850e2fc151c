// @vitest-environment jsdom
import { expect, it } from 'vitest';
import {
  buildDistribution,
  buildPnlContributors,
  buildStyleFactors,
  buildSummaryCards,
  computePositionLevel,
} from './holdingAnalysis';
import { normalizeHoldings } from './holdingRecords';
import { compareHoldingNumbers, formatAmountText, parseHoldingNumber, parseUnitAmount } from './holdingTexts';
import { normalizePortfolios, parseCreatedPortfolio, replyFailureMessage } from './portfolioRecords';
import { buildHoldingChangeRows, buildHoldingFlowRow } from './portfolioRequests';

it('reads portfolios, each once', () => {
  const list = [
    { portfolioId: 12, PortfolioName: 'A', PortfolioDate: '00000000' },
    { id: '12', name: 'B' },
    { id: '0', name: 'C' },
  ];
  expect(normalizePortfolios({ data: { list } })).toEqual([
    { id: '12', name: 'A', currency: 'CNY', benchmark: undefined, startDate: undefined, endDate: undefined },
  ]);
});

it.each([
  ['a bare id', { Success: true, Result: 7 }, { id: '7', name: '' }],
  [
    'a record',
    { data: { success: true, result: { portfolioId: '7', portfolioName: 'x' } } },
    { id: '7', name: 'x' },
  ],
  ['a refusal', { success: false, result: 7 }, undefined],
  ['no id', { success: true, result: 0 }, undefined],
])('finds the new portfolio in %s', (_name, reply, portfolio) => {
  expect(parseCreatedPortfolio(reply)).toEqual(portfolio);
});

it.each([
  [undefined, ''],
  [{ success: false }, ''],
  [{ data: { success: false, message: ' no ' } }, 'no'],
  [{ success: true, message: 'done' }, null],
])('takes %j for a failure with %j', (reply, message) => {
  expect(replyFailureMessage(reply)).toBe(message);
});

it('shows holdings, with the profit of the performance reply where it has one', () => {
  const row = {
    DetAssetCode: 'X',
    DetAssetName: 'x',
    DetEUDRate: 0.0123,
    DetEWeight: 0.5,
    DetEHoldQty: 123456,
  };
  const performancePayload = [
    { DetAssetCode: 'X', DetEFloatIncome: 'nan' },
    { code: 'Y', DetEFloatIncome: -5 },
  ];
  const rows = [{ ...row, DetEUD: '12' }, { code: 'Y', name: 'y', pnl: 9, volume: '12,000' }, { code: 'Z' }];
  const [first, second, ...rest] = normalizeHoldings({ data: rows }, { performancePayload });
  expect(first).toMatchObject({
    percent: '+1.23%',
    weight: '50%',
    quantity: '12.35万',
    quantityValue: 123456,
    pnlValue: 12,
  });
  expect(second).toMatchObject({ pnl: '-5', quantity: '12,000', quantityValue: 12000, price: '--' });
  expect(rest).toEqual([]);
  expect(buildPnlContributors([first, second])).toEqual([
    ['x', '12', 12],
    ['y', '-5', -5],
  ]);
});

it('tells how much is invested', () => {
  expect(computePositionLevel([{ DetClsName: '现金', DetEWeight: 0.25 }])).toBe(75);
  expect(computePositionLevel([{ DetClsName: '股票' }])).toBe(100);
  const cards = buildSummaryCards([{ pid: 1 }, { DetEAmount: 1234567.8, DetEUDRate: 0.01 }], 75);
  expect(cards?.map(({ value, desc }) => `${value} ${desc}`)).toEqual([
    '1,234,567.80 ',
    '暂无数据 1%',
    '暂无数据 暂无数据',
    '75% ',
  ]);
});

it('adds up shares that come as ratios, percents and texts', () => {
  const rows = [
    { DetClsName: '全部', DetEWeight: 1 },
    { DetClsName: '银行', DetEWeight: 0.1 },
    { DetClsName: '银行', DetEWeight: '5%' },
    { DetClsName: '白酒', DetEWeight: 30, DetAssetCode: '' },
    { DetClsName: '白酒', DetEWeight: 30, DetAssetCode: '600519.SH' },
  ];
  expect(buildDistribution(rows)).toEqual([
    ['银行', '15%'],
    ['白酒', '30%'],
  ]);
  expect(buildStyleFactors([{ DetLStFGrow: 35, DetLStFProfit: 0, DetLStFScale: -150 }])).toEqual([
    ['成长', 0.35],
    ['市值', -1],
  ]);
});

it.each([
  ['1.2万', 12000],
  ['-3亿', -3e8],
  ['12.5%', 12.5],
  ['2.5M', 2.5e6],
  ['abc', Number.NaN],
])('reads %s back', (text, number) => {
  expect(parseHoldingNumber(text)).toBe(number);
});

it('sorts what has no number first, and knows both units of quotes', () => {
  expect(['2', '--', '1万'].sort(compareHoldingNumbers)).toEqual(['--', '2', '1万']);
  expect([parseUnitAmount('1.23亿'), parseUnitAmount('-0.50%'), parseUnitAmount('--')]).toEqual([
    1.23e8,
    -0.5,
    Number.NaN,
  ]);
  expect(formatAmountText(123456, '--', 'en')).toBe('123.46K');
});

it('writes purchases and sales', () => {
  const trade = { code: 'X', name: 'x', price: 1 };
  expect(buildHoldingFlowRow({ ...trade, quantity: 300, side: 'sell', mode: 'trade' })).toMatchObject({
    PortfolioSymbolQty: -300,
    FlowType: 1,
  });
  expect(buildHoldingFlowRow({ ...trade, quantity: -300 })).toMatchObject({
    PortfolioSymbolQty: 300,
    FlowType: 2,
  });
  const rows = [{ code: '600519.SH', name: '贵州茅台', quantity: 100, cost: 1682.5 }];
  const lines = buildHoldingChangeRows({ currency: 'CNY', cash: 50, rows, changeDate: '20261223' });
  expect(lines.map((line) => [line.PortfolioSymbolQty, line.PortfolioSymbolTotalPrice])).toEqual([
    ['50.00', 50],
    ['100.00', 168250],
  ]);
});
