// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { normalizeSearchResults } from './securitySearch';

it.each([
  ['a Shenzhen share', { marketType: 1, code: '000001.sz' }, '深A', 'SZSEA', 'stock'],
  ['a Beijing share', { marketType: '75', code: '430047.BJ' }, '京A', 'BSEA', 'stock'],
  ['a sector', { marketType: 'ID_CATEGORY_SECTOR' }, '板块', 'SEC', 'other'],
  ['a bond issuer', { markettype: 'BOND_OWNER' }, '债券', 'BOND', 'bond'],
  ['a former name', { marketType: -3 }, '曾用', 'PRIOR', 'other'],
  ['an unknown number', { marketType: 12345 }, '其他', 'OTHER', 'other'],
  ['a market without number', { marketType: 0, marketName: 'LSE' }, 'LSE', 'LSE', 'other'],
])('names the kind of %s', (_name, fields, zh, en, category) => {
  const reply = { data: [{ zoltCode: ' ', code: '600519.SH', secName: ' x ', ...fields }, { name: 'y' }, 7] };
  const [hits, english] = [normalizeSearchResults(reply), normalizeSearchResults(reply, true)];
  expect(hits).toMatchObject([{ name: 'x', securityType: zh, securityCategory: category }]);
  expect(english[0].securityType).toBe(en);
});
