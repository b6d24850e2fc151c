// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { buildQuoteSummaryMap } from './buildQuoteSummaryMap';
import { mergeLiveQuotes } from './mergeLiveQuotes';
import { cellNumber, cellPrecision, cellText, normalizeCodes } from './quoteCells';
import { formatQuoteNumber, formatVolumeLots, pricePrecision } from './quoteNumberFormat';

it('reads cells', () => {
  expect([cellText({ value: ' 1 ' }), cellText({ value: '1', invalid: '1' }), cellText(NaN)]).toEqual([
    '1',
    '',
    '',
  ]);
  expect(['+1,234.5%', '', ' ', 'x', { originalValue: 3 }].map(cellNumber)).toEqual([
    1234.5,
    null,
    null,
    null,
    3,
  ]);
  expect(
    [{ nDec: 3, value: '1.2' }, { nDec: 25, value: '-1.2345' }, { value: '1,000.2' }, '1.2'].map(
      cellPrecision,
    ),
  ).toEqual([3, 4, null, null]);
  expect(normalizeCodes(['600000.SH', ' 600000.sh', '', null, 700])).toEqual(['600000.SH', '700']);
});

it('lays quotes onto a list', () => {
  const items = [{ code: '600000.sh', name: 'own', id: 1 }, { code: 'NONE' }];
  const row = (price: string, time: number) => ({
    zoltcode: { value: '600000.SH' },
    name: { value: '浦发银行' },
    match: { value: price, updown: 1 },
    changerange: { value: '1.25%', updown: -1, nDec: 2 },
    time: { value: time },
  });
  const [first, none] = mergeLiveQuotes(items, [row('9', 1), row('10.00', 1)]);
  expect(first).toMatchObject({
    id: 1,
    name: '浦发银行',
    quotePrice: '10.00',
    quotePercent: '1.25%',
    quotePercentPrecision: 2,
    quoteTrend: 'down',
    hasLiveQuote: true,
  });
  expect(none).toEqual({
    code: 'NONE',
    quotePrice: '',
    quotePercent: '',
    quotePercentPrecision: null,
    quoteTrend: 'flat',
    hasLiveQuote: false,
  });
});

it.each([
  ['from the smallest step', { MATCH: { value: '10.5' }, MPM: { value: '0.010' } }, '10.50', 2],
  ['from the price itself', { MATCH: { value: '10.500' } }, '10.500', 3],
  ['none for a grouped price', { MATCH: { value: '1,000.5' } }, '1,000.5', null],
  ['none without access', { MATCH: { value: '', noaccess: 1 }, MPM: { value: '1' } }, '', 0],
])('sums up a quote with decimals %s', (_name, cells, currentPrice, precision) => {
  const summaries = buildQuoteSummaryMap([{ ZOLTCODE: 'a.sh', ...cells }, cells]);
  expect(Array.from(summaries.keys())).toEqual(['A.SH']);
  expect(summaries.get('A.SH')).toMatchObject({ currentPrice, pricePrecision: precision, trend: 'flat' });
});

it.each<[Parameters<typeof formatQuoteNumber>, string]>([
  [['', 'price'], '--'],
  [['x', 'amount'], '--'],
  [['12.3456', 'price', 3], '12.346'],
  [[1.005, 'percent'], '1.00%'],
  [[2, 'signedPercent'], '+2.00%'],
  [[-2, 'signedPercent'], '-2.00%'],
  [[-0.004, 'signedPercent'], '0.00%'],
  [[0.004, 'signedPercent'], '0.00%'],
  [[1234567.5, 'count'], '1,234,568'],
  [[123456789, 'amount'], '1.23亿'],
  [[-25000, 'amount'], '-2.50万'],
  [[5000, 'amount'], '5000.00'],
  [[5000, 'amount', 2, { compactIntegerAmount: true }], '5000'],
  [[1200, 'number'], '1,200'],
  [[1234.567, 'number'], '1,234.57'],
])('formats %j as %s', (call, text) => {
  expect(formatQuoteNumber(...call)).toBe(text);
});

it.each([
  [1_234_500, true, '1.23万手'],
  [9900, true, '99'],
  [150_000_000, false, '1.50亿手'],
  [1234.5, false, '1,234.5'],
  ['9900', true, '--'],
])('formats a volume of %s', (volume, isInShares, text) => {
  expect(formatVolumeLots(volume, isInShares)).toBe(text);
});

it('takes decimals from a step only', () => {
  expect(
    ['0.001', '0.009999999776482582', '10', '', '0', 'x'].map((step) => pricePrecision(step, null)),
  ).toEqual([3, 2, 0, null, null, null]);
});
