// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { formatWatchlistCell } from './formatWatchlistCell';
import { nextSort, sortWatchlist, type WatchlistSort } from './sortWatchlist';
import { WATCHLIST_COLUMNS, type WatchlistRow } from './watchlistColumns';

it.each([
  ['1234.5', 'price', {}, '1,234.50'],
  ['0.001', 'price', { isSigned: true }, '+0.00'],
  ['-0.5%', 'percent', { isSigned: true }, '-0.50%'],
  ['0', 'percent', { isSigned: true }, '0.00%'],
  ['1，234.5', 'percent', {}, '1,234.50%'],
  ['123456789', 'amount', {}, '1.23亿'],
  ['-56789', 'amount', {}, '-5.68万'],
  ['123456789', 'amount', { locale: 'en' }, '123.46M'],
  ['999', 'amount', { locale: 'en' }, '999.00'],
  ['', 'price', {}, '--'],
  ['--', 'amount', {}, '--'],
] as const)('shows %s as %s', (value, kind, options, text) => {
  expect(formatWatchlistCell(value, { kind, locale: 'zh', ...options })).toBe(text);
});

const column = (wanted: string) => WATCHLIST_COLUMNS.find(({ key }) => key === wanted)!;

const rowWith = (code: string, figures: Partial<WatchlistRow>): WatchlistRow => ({
  code,
  name: code,
  quotePrice: '',
  quotePercent: '',
  quotePercentPrecision: null,
  quoteTrend: 'flat',
  hasLiveQuote: true,
  ...figures,
});

it('sorts down, up, and then as before, with what has no number at the end', () => {
  const rows = [
    rowWith('none', { quotePercent: '--', quoteTurnover: '' }),
    rowWith('down', { quotePercent: '-0.50', quoteTurnover: '9,800万' }),
    rowWith('up', { quotePercent: '1.20', quoteTurnover: '1.2亿' }),
  ];
  const codes = (sort: WatchlistSort) => sortWatchlist(rows, sort).map(({ code }) => code);
  for (const key of ['percent', 'turnover']) {
    const first = nextSort({ column: column('price'), direction: 'desc' }, column(key));
    const second = nextSort(first, column(key));
    expect(codes(first)).toEqual(['up', 'down', 'none']);
    expect(codes(second)).toEqual(['down', 'up', 'none']);
    expect(nextSort(second, column(key))).toBeNull();
  }
  expect(codes(null)).toEqual(['none', 'down', 'up']);
});
