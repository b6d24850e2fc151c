import { expect, it } from 'vitest';
import type { UINode } from '~/chat/engine/protocol/UIState';
import { answerItems, answerLayout } from './answerItems';

let count = 0;
const node = (componentName: string, properties: UINode['properties'] = {}, rest: Partial<UINode> = {}) => ({
  id: `n${++count}`,
  componentName: `A2A.${componentName}`,
  properties,
  ...rest,
});
const text = (words: string | string[], type?: string) => node('Markdown', { text: words, type });
const agent = () => node('AgentUITreeState');

/** The texts in their order; other components by name. */
const shown = (nodes: UINode[]) =>
  answerItems({ children: nodes }).map(({ componentName, properties }) => {
    const words = properties?.text;
    return words === undefined ? componentName.slice(4) : Array.isArray(words) ? words.join('') : words;
  });

const call = (status: string, id?: string) => node('ToolCall', { id, name: 'search', status, text: status });

it.each<[string, UINode[], string[]]>([
  [
    'by sort, those without one first',
    [3, 1, undefined, 2].map((sort) => node('X', { text: `${sort}` }, { sort })),
    ['undefined', '1', '2', '3'],
  ],
  [
    'the later of two equal ids',
    [node('X', { text: 'old' }, { id: 'a' }), text('b'), node('X', { text: 'new' }, { id: 'a' })],
    ['b', 'new'],
  ],
  ['a growing text once, where it began', [text('a'), text('ab'), node('X'), text('abc')], ['abc', 'X']],
  ['no text twice', [text('one  two'), node('X'), text('one\u200B\ntwo '), text('one')], ['one  two', 'X']],
  // "a x" continues the first version, not what stands there now.
  ['a text beside one that grew from the same word', [text('a'), text('a b'), text('a x')], ['a b', 'a x']],
  [
    'texts that only begin alike',
    [text(['ab'.repeat(200), 'c']), text('ab'.repeat(200) + 'd')],
    [`${'ab'.repeat(200)}c`, `${'ab'.repeat(200)}d`],
  ],
  ['empty texts as they come', [text(''), text(' ')], ['', ' ']],
  [
    'each tool call once',
    [call('done', 'a'), call('running', 'a'), call('x'), call('x'), call('y')],
    ['done', 'x', 'y'],
  ],
])('shows %s', (_name, nodes, texts) => expect(shown(nodes)).toEqual(texts));

it('parts the process from the answer at the first final text, and gathers agents that stand together', () => {
  const children = [agent(), agent(), node('ToolCall'), agent(), text('final', 'final'), text('more')];
  const layout = answerLayout({ children });
  expect(layout.process.map(({ agents }) => agents?.length)).toEqual([2, undefined, 1]);
  expect(layout.answer.map((entry) => entry.node?.properties?.text)).toEqual(['final', 'more']);
  expect([...layout.answerTexts]).toEqual([children[4]]);
});

it('has no process before a final text, and takes the last plain text for the answer', () => {
  const children = [text('plan', 'thinking'), text('first'), text('second'), node('Feedback')];
  const layout = answerLayout({ children });
  expect([layout.process.length, layout.answer.length]).toEqual([0, 4]);
  expect([...layout.answerTexts]).toEqual([children[2]]);
});
