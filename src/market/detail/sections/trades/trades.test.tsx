// @vitest-environment jsdom
import { expect, it } from 'vitest';
import {
  buildRelatedSectorQuery,
  buildTickQuery,
  parseConstituentRows,
  parseDealPriceRows,
  parseTickRows,
} from './tradeRows';

it('asks for trades backwards from the latest, and says who began them', () => {
  expect(buildTickQuery("a'b", 256, 510)).toMatch(
    /ROW -510 TO -256 .* ZCODE 'A''B' FROM tick WHERE TURNOVER >= 0$/,
  );
  expect(buildTickQuery(' ')).toBe('');
  const row = { ZOLTCODE: 'a', TIME: '93005', MATCH: '1,2', TICKINDEX: 7 };
  const rows = [{ ...row, DEALDIRECTION: 1 }, { ...row, DEALDIRECTION: 0 }, { ...row, CATALOG: 'c' }, {}];
  expect(parseTickRows(rows).map(({ side }) => side)).toEqual(['B', 'S', 'c']);
});

it.each([
  ['600000.SH', 3, '"Key":"StockIndexSectors"', '1.0.0'],
  ['0700.HK', 300, '"Key":"StockIndexSectors_2"', '1.0.1'],
])('counts the volumes of %s, and asks for its sectors', (code, volume, key, version) => {
  const rows = [{ match: 2, volume: 300 }, { match: 1 }, { volume: 5 }];
  expect(parseDealPriceRows(rows, code)).toMatchObject([
    { price: 1, volume: null },
    { price: 2, volume },
  ]);
  expect(buildRelatedSectorQuery(code)).toContain(key);
  expect(buildRelatedSectorQuery(code)).toContain(version);
});

it('leaves out members without a name', () => {
  expect(parseConstituentRows([{ NAME: '--' }, { NAME: 'n' }])).toMatchObject([{ id: 'constituent-1' }]);
});
