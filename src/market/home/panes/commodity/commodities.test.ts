// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { currencyPriceText, pickHkCurrencyEtfs } from '../currency/currencyLists';
import { rankGoldTheme } from '../metals/goldTheme';
import { placeMetalMinutes } from '../metals/MetalsPane';
import { memberQuote, memberStatement, type SectorMember } from '../sectorMembers';

// The whole statement is compared, so column order and spacing count too. TURNOVER is in it
// because withTurnover is set.
it('asks for the members of a list', () => {
  expect(memberStatement({ sector: '1000056450000000', count: 6, withTurnover: true })).toBe(
    "QVSELECT ROW 1 TO 6 ZOLTCODE, NAME, NAME_EN, MATCH, PRECLOSE, CHANGERANGE, TURNOVER ZSECTORS('1000056450000000') ORDER BY CHANGERANGE DESC LATENCY(500 MS)",
  );
});

it.each([
  ['hot', 'cbad'],
  ['up', 'dabc'],
  ['down', 'badc'],
] as const)('ranks companies by "%s", those without the figure last', (rank, order) => {
  // The changes are a 1, b -1, c none and d 2. Rising order is thus d, a, b and falling order b,
  // a, d, with c behind in both.
  const quotes = [1, -1, undefined, 2].map((changeRate, place) =>
    memberQuote({ code: 'abcd'[place], name: '', changeRate }),
  );
  // The list c, b is the hot ranking: those two lead in that order, and a and d follow as they
  // were given.
  const ranked = rankGoldTheme(quotes, ['c', 'b'], rank);
  expect(ranked.map(({ code }) => code).join('')).toBe(order);
});

it('shows seven funds of Hong Kong and, behind them, the two of always', () => {
  // Thirty are more than can be shown, and one of the two fixed funds hides at place 1 to prove
  // that it isn't listed twice.
  const found: SectorMember[] = Array.from({ length: 30 }, (_, place) => ({
    code: place === 1 ? '3008.HK' : `${place}.HK`,
    name: 'found',
  }));
  const codes = pickHkCurrencyEtfs(found).map(({ code, name }) => `${code} ${name}`);
  expect(codes).toHaveLength(9);
  // The first seven are places 0 and 2 to 7, since place 1 is held back, so the seventh is 7.HK.
  // The fixed fund that wasn't found brings its own name; the other keeps the name found.
  expect(codes.slice(6)).toEqual(['7.HK found', '3430.HK MBC比特币', '3008.HK found']);
});

it.each([
  [2.5, '2.50'],
  [2.51, '2.51'],
  [2.505, '2.505'],
  [null, '--'],
])('shows the price %s as %s', (price, text) => {
  // Two decimals are the least, a third appears only when needed, and a missing price becomes
  // dashes.
  expect(currencyPriceText(price)).toBe(text);
});

it('lays the minutes of a metal at their places in its day', () => {
  const minutes = (...times: string[]) => times.map((time) => ({ time, price: 1 }));
  const slots = ['2100', '2101', '0900', '0901', '0902'];
  const partsOf = (...given: Parameters<typeof placeMetalMinutes>) =>
    placeMetalMinutes(...given).map(({ part }) => part);
  // The day begins in the evening, so 2100 comes before 0900. Of five slots these are places 0, 2
  // and 4, and divided by 4 they give 0, 0.5 and 1.
  expect(partsOf(minutes('2100', '0900', '0902'), { slots })).toEqual([0, 0.5, 1]);
  // Without a profile there are no slots to look up, and the points are spread evenly from 0 to 1.
  expect(partsOf(minutes('2100', '0900'), null)).toEqual([0, 1]);
});
