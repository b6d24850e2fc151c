// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { parseForexQuote } from './forexQuoteRow';
import {
  FOREX_PAIRS,
  forexDisplayChange,
  forexDisplayRate,
  isForexCode,
  parseColumnSeries,
  relatedForexPairs,
  splitPriceTail,
} from './forexUtils';

it.each([
  ['cnykrw.ex', '190.5', 0.5249],
  ['CNYTHB.EX', 4.5, 0.2222],
  ['USDCNY.EX', '7.1', 7.1],
  ['USDCNY.EX', 0, null],
  ['USDCNY.EX', '--', null],
])('tells what %s at %s costs', (code, value, rate) => {
  const shown = forexDisplayRate(code, value);
  expect(shown && Number(shown.toFixed(4))).toBe(rate);
});

it.each([
  ['USDCNY.EX', 3, ['EURCNY.EX', 'GBPCNY.EX', 'HKDCNY.EX']],
  ['CNYMYR.EX', 3, ['CNYTHB.EX', 'USDCNY.EX', 'EURCNY.EX']],
  ['ELSE.EX', 1, ['USDCNY.EX']],
  ['USDCNY.EX', -1, []],
])('names the pairs behind %s', (code, count, pairs) => {
  expect(relatedForexPairs(FOREX_PAIRS, code, count)).toEqual(pairs);
});

it('reads days in every spelling, and leaves out those without a rate', () => {
  const dates = [20_240_105, '2024/01/05', '2024-01-05 10:00', 45_296, '20240106', 'soon'];
  const columns = [{ values: dates }, { values: ['1', '2', '4', '5', '--', '1'] }];
  const points = [1, 0.5, 0.25, 0.2].map((value) => ({ date: '2024-01-05', value }));
  for (const reply of [{ columns }, { data: { columns } }, { Results: [columns] }])
    expect(parseColumnSeries(reply, 'CNYMOP.EX')).toEqual(points);
});

it('turns a pair round that the market quotes the other way', () => {
  const row = {
    ZOLTCODE: 'CNYMOP.EX',
    MATCH: { value: '2.0000' },
    CHANGERANGE: '1',
    WEEK52HIGH: 4,
    WEEK52LOW: 1,
  };
  expect(parseForexQuote([row], 'cnymop.ex')).toMatchObject({
    latest: 0.5,
    precision: 4,
    high52Weeks: 1,
    low52Weeks: 0.25,
    trend: 'down',
  });
  expect(forexDisplayChange('CNYMOP.EX', -1)).toBeNull();
  expect(parseForexQuote([], 'X.EX')).toMatchObject({ hasLiveQuote: false, precision: 2 });
});

it('draws the last two of many decimals smaller', () => {
  expect([splitPriceTail(7.1234, 4), splitPriceTail(7.1), splitPriceTail(null)]).toEqual([
    { main: '7.12', tail: '34' },
    { main: '7.10', tail: '' },
    { main: '--', tail: '' },
  ]);
  expect(['usdcny.ex', 'A.EXX', '.EX'].map(isForexCode)).toEqual([true, false, false]);
});
