// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { parseCashDividends, parseDividendOverview, parseFinanceStatics } from './companyResults';

it('reads dividends under any of their names, the undated ones first', () => {
  const calcDividendDataInfoList = [
    {
      exDate: '2023-06-20T00:00',
      dividendPerShare: '',
      dividendPerShare10: '3.5',
      currency: 'CNY',
      payoutRatio: '35%',
    },
    { value: 1.23456 },
    { currency: 'CNY' },
    'no record',
  ];
  const expected = [
    { date: '', perShareText: '1.2346', payoutRatio: undefined },
    { date: '2023-06-20', perShare: 0.35, perShareText: '0.35 CNY', payoutRatio: 35 },
  ];
  expect(parseCashDividends({ calcDividendDataInfoList })).toMatchObject(expected);
  expect(parseCashDividends({ data: { calcDividendDataInfoList } })).toMatchObject(expected);
});

it('leaves out what a company doesn’t tell', () => {
  expect(parseFinanceStatics({ data: { netIncome: '1,000', roe: null, eps: '' } })).toMatchObject([
    { key: 'netProfit', value: 1000 },
  ]);
  expect([parseFinanceStatics({ data: [] }), parseDividendOverview(undefined)]).toEqual([null, null]);
});
