import { expect, it } from 'vitest';
import type { HotEvent, RelatedSecurity } from '~/market/data/api/hotTopics';
import { changeLabel, changeTrendOf } from './changeNumber';
import { relatedIndexChips, relatedStockChips } from './relatedChipData';

const security = (zoltCode: string, name = ''): RelatedSecurity => ({ zoltCode, name, changeRate: '1' });

const topic = (parts: Partial<HotEvent>): HotEvent => ({
  id: '1',
  title: 'AI',
  summary: '',
  relatedIndices: [],
  indexZoltCode: '',
  indexName: '',
  indexChange: '',
  relatedStocks: [],
  ...parts,
});

const NAMELESS = [security('884215.QZ'), security('884160.QZ')];

it.each<[string, Partial<HotEvent>, string[]]>([
  ['named ones', { relatedIndices: [security('884215.qz', '算力'), security('884160.QZ')] }, ['884215.QZ']],
  ['the one beside the list', { relatedIndices: NAMELESS, indexZoltCode: '000001.sh' }, ['000001.SH']],
  ['one that has only a name', { indexName: '算力' }, ['']],
  ['none', { relatedIndices: NAMELESS }, []],
])('shows as indices: %s', (_name, parts, codes) => {
  expect(relatedIndexChips(topic(parts)).map(({ zoltCode }) => zoltCode)).toEqual(codes);
});

it('shows each stock once, by its code where it has no name', () => {
  const relatedStocks = [
    security('600519.SH'),
    security('300750.SZ', '宁德时代'),
    security('600519.SH', '茅台'),
  ];
  expect(relatedStockChips(topic({ relatedStocks })).map(({ name }) => name)).toEqual([
    '600519.SH',
    '宁德时代',
  ]);
});

it.each([
  ['1.234', '+1.23%', 'up'],
  [-1.234, '-1.23%', 'down'],
  ['0', '+0.00%', 'flat'],
  ['abc', 'abc', 'flat'],
  ['1.5%', '1.5%', 'flat'],
])('reads a change of %s as %s, %s', (change, label, trend) => {
  expect([changeLabel(change), changeTrendOf(change)]).toEqual([label, trend]);
});
