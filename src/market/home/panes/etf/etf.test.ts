// @vitest-environment jsdom
import { expect, it } from 'vitest';
import type { IndexQuoteRow } from '~/market/data/lists/listRows';
import { buildEtfSparkline, buildRankTrendPath } from './EtfLines';
import { rankEtfs } from './etfRanking';

/**
 * b has no figure, and a and d tie, so one set covers both missing and equal values.
 */
const funds = [
  ['a', 1],
  ['b', null],
  ['c', 3],
  ['d', 1],
] as const;
const items = funds.map(([code]) => ({ code, name: code }));
/**
 * One number serves as change rate and as net asset, so "up" and "scale" expect the same order.
 */
const rows = new Map(
  funds.map(([code, changeRate]) => [code, { changeRate, fundNetAsset: changeRate } as IndexQuoteRow]),
);

it.each([
  ['hot', 'abcd'],
  ['up', 'cadb'],
  ['speed', 'cadb'],
  ['down', 'adcb'],
  ['scale', 'cadb'],
] as const)('ranks funds by "%s", those without the figure last', (rank, order) => {
  expect(
    rankEtfs(items, rows, rank)
      .map(({ item }) => item.code)
      .join(''),
  ).toBe(order);
});

it('draws a fund through its day, flat at the bottom, and two days without a gap', () => {
  const at = (time: string, price: number) => ({ time, price });
  // Equal prices run along y 30, the bottom, from x 0 to x 88.
  expect(buildEtfSparkline([at('0930', 3), at('1500', 3)], '510300.SH', null)).toBe('0.0,30.0 88.0,30.0');
  // NaN is dropped, which leaves one price and so no line.
  expect(buildEtfSparkline([at('0930', 3), at('0931', NaN)], '510300.SH', null)).toBe(null);
  // The steps across are 58 / 2 = 29; the low lies at 30 - 3 = 27 and the high at the margin of 3.
  expect(buildRankTrendPath([{ price: 1 }, { price: 2 }, { price: 1 }])).toBe(
    'M 0.0 27.0 L 29.0 3.0 L 58.0 27.0',
  );
  expect(buildRankTrendPath([{ price: 1 }])).toBe('');
});
