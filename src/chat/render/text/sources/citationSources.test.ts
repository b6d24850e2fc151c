import { describe, expect, it } from 'vitest';
import type { ReferenceItem } from './ReferenceItem';
import { citationJumpTargets, citedSourceIndexes, normalizeCitationSources } from './citationSources';

const news: ReferenceItem = { type: 'N', text: 'News', docId: 'n' };
const table: ReferenceItem = { type: 'Kesh', text: 'Table' };
const report = (vovPermissionFlag: ReferenceItem['vovPermissionFlag']): ReferenceItem => ({
  type: 'R',
  text: 'Report',
  docId: 'r',
  vovPermissionFlag,
});

describe('sources that may be cited and opened', () => {
  it.each<[string, ReferenceItem, boolean, boolean]>([
    ['news', news, true, true],
    ['news without a title', { type: 'N' }, false, false],
    ['a report that the account covers', report('1'), true, true],
    ['a report that it does not cover', report('0'), false, false],
    ['a report without the flag', { type: 'R', text: 'Report' }, true, false],
    ['a web page as it came', { type: 'WWW', text: 'Page', url: 'https://a.example' }, false, false],
  ])('%s', (_name, source, cited, opened) => {
    expect(citedSourceIndexes({ showText: '甲【1】', refList: [source] })).toEqual(cited ? [1] : []);
    expect(citationJumpTargets([source])).toEqual([opened ? { jumpFun: 'newsJump', url: source } : null]);
  });
});

it.each([
  ['https://a.example', { type: 'YQ', chunk: { url: 'https://a.example' } }],
  [undefined, { type: 'YQ', chunk: {} }],
  ['!PAGE(Kv9,600000.SH)', { type: 'DEEPDATA', chunk: { code: '600000.SH', type: 'Kv9' } }],
  ['!PAGE(Other,600000.SH)', { type: 'WWW' }],
  ['!PAGEX', { type: 'WWW' }],
])('normalizes a web source at %s', (url, expected) => {
  expect(normalizeCitationSources([{ type: 'WWW', url }])).toEqual([{ url, ...expected }]);
});

describe('cited numbers', () => {
  const showText = '甲【2(0,4)】乙【1】【2】丙【5(1~2,3~4)】';
  it.each([
    ['three usable sources', { refList: [news, table, news] }, [1, 2]],
    ['a barred report', { refList: [report('0'), table] }, [2]],
    ['no sources at all', { refList: [] }, []],
    ['data before documents', { dataList: { id: 1 }, suggestList: [news] }, [1, 2]],
    ['documents only', { suggestList: [report('0'), news] }, [2]],
    ['lists that cannot be read', { refList: [null as unknown as ReferenceItem] }, []],
  ])('%s', (_name, sources, numbers) => {
    expect(citedSourceIndexes({ showText, ...sources })).toEqual(numbers);
  });
});
