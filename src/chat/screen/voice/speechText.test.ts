// @vitest-environment jsdom
import { expect, it } from 'vitest';
import type { UINode } from '~/chat/engine/protocol/UIState';
import { extractAnswerSpeechText } from './extractAnswerSpeechText';
import { markdownToSpeechText } from './markdownToSpeechText';
import { splitSpeechText } from './splitSpeechText';

// Some rows are traps: a fence closed by more backticks than opened it, "<MA20 and ROE >" which
// has the form of a tag but is a comparison, and "&#0;" which vanishes while "&copy;" stays.
it.each([
  ['## 结论\n\n**贵州茅台**现报 *1,420* 元【3】。', '结论\n贵州茅台现报 1,420 元。'],
  ['看[贵州茅台](#ner:%7B%22id%22%3A1%7D)和[图(1)](a(b)c)![图](x.png)', '看贵州茅台和图(1)'],
  ['一\n```js\nconst a = 1;\n````\n二 `code` 三', '一\n二 三'],
  ['| 名称 | 价格 |\n|---|:-:|\n| A | 1 |\n---\n> - 引用', '名称 价格\nA 1\n引用'],
  ['PE <MA20 且 ROE >15，看<code>x</code>好', 'PE <MA20 且 ROE >15，看好'],
  ['PE <MA20 and ROE >15, 10*3=30 and 5*2=10', 'PE <MA20 and ROE >15, 10*3=30 and 5*2=10'],
  ['<p>A &amp; B&#x4e2d;&#0;&copy;</p><script>x()</script><br/>C', 'A & B中&copy;\nC'],
])('reads %j as %j', (markdown, speech) => {
  expect(markdownToSpeechText(markdown)).toBe(speech);
});

/**
 * What is in "more" replaces whole fields: new properties must bring the text again, as final()
 * does.
 */
const text = (id: string, value: string | string[], more: Partial<UINode> = {}): UINode => ({
  id,
  componentName: 'A2A.Markdown',
  properties: { text: value },
  ...more,
});
const final = (id: string, value: string) => text(id, value, { properties: { text: value, type: 'final' } });

// In the last row the agent has the lower sort, so its child is read before the text that stands
// first in the list.
it.each([
  ['the final text alone', [text('1', '草稿'), final('2', '结论')], '结论'],
  [
    'a text and its longer version once',
    [text('1', '第一段。'), text('2', ['第一段。', '第二段。'])],
    '第一段。第二段。',
  ],
  [
    'texts of agents too, in their order',
    [
      text('1', '后', { sort: 2 }),
      { id: 'a', componentName: 'A2A.Agent', sort: 1, children: [text('2', '先')] },
    ],
    '先\n后',
  ],
])('reads %s', (_name, children, speech) => {
  expect(extractAnswerSpeechText({ children })).toBe(speech);
});

// The limit is 10. "价格为人民币123,456元" would be cut at 10, within the number; the number spans 6 to
// 13, so the cut moves back to 6. In the last row each emoji counts as one character, though it
// takes two UTF-16 units.
it.each([
  ['without any mark', 'x'.repeat(11), ['x'.repeat(10), 'x']],
  ['behind a sentence', '你好。今天怎么样？再见', ['你好。今天怎么样？', '再见']],
  ['behind a word', 'one two three', ['one two', 'three']],
  ['not within a decimal', '约为三点一四即 3.14', ['约为三点一四即', '3.14']],
  ['before a number that fits', '价格为人民币123,456元', ['价格为人民币', '123,456元']],
  ['without halving a character', `${'好'.repeat(9)}😀😀`, [`${'好'.repeat(9)}😀`, '😀']],
])('cuts a text %s', (_name, whole, pieces) => {
  expect(splitSpeechText(whole, 10)).toEqual(pieces);
});
