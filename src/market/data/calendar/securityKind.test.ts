/*
 * Pins down how a catalog path and a code together settle a security's market and page, then which
 * market's hours its chart follows and which tab opens first. Each row of the first table goes
 * through securityMarketOf and classifySecurityTemplate, so the coarse and the fine answer are
 * held together. Rows with an empty path exercise the reading of the code alone.
 */
import { expect, it } from 'vitest';
import { chartMarketKey, classifySecurityTemplate, defaultTrendTab, securityMarketOf } from './securityKind';

// In `1||25` the empty segment is dropped, which leaves 25 as the kind; it stands in both the
// commodity and the index list, and commodity wins.
it.each([
  ['1|1|1|1|1|1', '600000.SH', 'cn', 'cn'],
  ['', '000300.SH', 'index', 'index'],
  ['', '884001.QZ', 'index', 'index_hs_other'],
  ['1||25', 'X.SHF', 'commodity', 'commodity_future_index'],
  ['1|56', 'X', 'bank_financial', 'bank_financial'],
  ['', '510300.sh', 'fund', 'fund_trade'],
  ['', '005827.OF', 'fund', 'fund_otc'],
  ['', '159915.SZ', 'fund', 'fund_trade'],
  ['2|48', '2800.HK', 'fund', 'fund_hk_trade'],
  ['', 'IF2409.CFE', 'commodity', 'commodity_future_index'],
  ['', 'CU.SHF', 'commodity', 'commodity_domestic_future'],
  ['', 'GC.CMX', 'commodity', 'commodity_oversea_future'],
  ['1|37', 'AU9999.SGE', 'commodity', 'commodity_spot'],
  ['', 'AAPL.O', 'us', 'us'],
  ['', '0700.HK', 'hk', 'hk'],
  ['', '2330.TW', 'tw', 'tw'],
  ['', 'NOTHING', 'unknown', 'unknown'],
])('%s %s belongs to %s as %s', (catalog, zoltCode, market, template) => {
  expect(securityMarketOf(catalog, zoltCode)).toBe(market);
  expect(classifySecurityTemplate({ catalog, zoltCode })).toBe(template);
});

// `constructor` is a name every object inherits: it must not count as a market, so the code's
// suffix decides.
it.each([
  ['index', 'HSI.HI', 'HK'],
  ['index', 'SPX.GI', 'US'],
  ['index', 'DAX.DE', 'EU'],
  ['futures', 'CU.SHF', 'USF'],
  [undefined, 'CL.NYM', 'USF'],
  ['constructor', '600000.SH', 'CN'],
])('the chart of a security in %s, %s, follows %s', (market, code, key) => {
  expect(chartMarketKey(market, code)).toBe(key);
});

it('opens the chart of an index of its own kind by day', () => {
  expect([defaultTrendTab('1|22'), defaultTrendTab('1|22|1'), defaultTrendTab(undefined)]).toEqual([
    'day',
    'minute',
    'minute',
  ]);
});
