import { expect, it } from 'vitest';
import { withAssetReferences } from '~/chat/engine/conversation/assetReferences';
import { shareSelection } from './shareSelection';

it('follows the conversation, not the order of the taps', () => {
  const rounds = ['a', 'b', 'b', '', 'c'].map((taskId) => ({ taskId, question: `${taskId}?` }));
  expect(shareSelection(rounds, ['c', 'b', ''])).toEqual({ taskIds: ['b', 'c'], count: 3, title: 'b?' });
});

const reference = { id: '1', type: 'stock-data', title: '贵州茅台' };
it.each([
  ['a security', '{股票：贵州茅台|600519.SH}', '贵州茅台'],
  [
    'English names',
    '{股票：Tencent|0700.HK}{股票：CATL|300750.SZ}which is cheaper?',
    'Tencent CATL which is cheaper?',
  ],
  ['markup', ' <b>Why</b> now? 1 < 2 ', 'Why now? 1 < 2'],
  ['a skill', '{技能：研报}看看', '看看'],
  ['data that went in front', withAssetReferences('贵吗？', [reference]), '贵吗？'],
  ['nothing', '', ''],
])('names what is shared by plain words: %s', (_name, question, title) => {
  expect(shareSelection([{ taskId: 'a', question }], ['a']).title).toBe(title);
});
