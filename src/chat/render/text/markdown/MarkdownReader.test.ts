// @vitest-environment jsdom
import { describe, expect, it } from 'vitest';
import { MarkdownReader } from './MarkdownReader';

const texts: [string, string][] = [
  ['a heading under its words', 'words\n-\n- item\n\nTitle\n===\nnext\n---\n'],
  [
    'a list that goes on after blank lines',
    '1. a\n\n2. b\n\n   more\n\n- c\n  - d\n    - e\n\n\n- f\n\nend\n* g',
  ],
  [
    'a table and what follows it',
    'intro\n| a | b |\n|:-:|--:|\n| **1** | x\\|y |\n| 2 |\n3 | 4\n| 5 | 6 |\n- item\n\n| c |\n\n| d |\n|---|\n| 1 |\n| 2 |\n| 3 |\n\n| 4 |\n# end',
  ],
  ['fences', '```js\na\n\n# b\n``\n```\n~~~\n```\n~~~ \ntext\n\n    indented\n\n    more\nend'],
  ['a fence in a list', '- a\n\n  ```\n  code\n\n  more\n  ```\n- b\n```\nc\n```'],
  ['quotes', '> a\nlazy\n> - b\n\n> c\n>\n> d\n\ne'],
  [
    'HTML around other blocks',
    '<details>\n<summary>More</summary>\n\n**a**\n\n- b\n\n</details>\n\nafter\n\n<div>x</div>\nend',
  ],
  ['charts', 'a\n>>>echarts\n{"a":\n1}\n<<<\nb\n<<<echarts{"c":2}<<<\nd\n\n>>>echarts\n{\n\nlost end'],
  [
    'addresses defined later',
    '[a][1] and [b]\n\n[1]: https://a.example "T"\n\nc\n[b]: no\n\n[b]: https://b.example\n',
  ],
  ['formulas and emphasis', '$$\na = b\n$$\n\n*a\nb* **c\n\nd** \\[ x \\]\n\n[ y ]\n'],
  ['other line ends', 'a\r\n\r\n- b\r\n- c\r\n\r\n# d\re'],
  ['HTML left open', 'a\n\n<div>\n\nb\n\n<!-- c\n\nd -->\n\n- e\n\nf'],
];

const read = (text: string, reader = new MarkdownReader()) => {
  reader.read(text);
  return { blocks: reader.blocks, references: reader.references };
};

describe('a text that arrives in pieces', () => {
  const everything = texts.map(([, text]) => text).join('\n\n');

  it.each([...texts, ['a fence left open', 'a\n```\n\n# b\n\nc'], ['all of them', everything]])(
    'reads like the whole one: %s',
    (_name, text) => {
      const growing = new MarkdownReader();
      for (let end = 1; end <= text.length; end++) {
        const soFar = text.slice(0, end);
        expect(read(soFar, growing), JSON.stringify(soFar.slice(-40))).toEqual(read(soFar));
      }
    },
  );

  it('may arrive in pieces of any length', () => {
    let seed = 1;
    const next = () => (seed = (seed * 16807) % 2147483647);
    for (let round = 0; round < 200; round++) {
      const growing = new MarkdownReader();
      for (let end = next() % 40; end < everything.length; end += next() % 60)
        read(everything.slice(0, end), growing);
      expect(read(everything, growing)).toEqual(read(everything));
    }
  });
});

it.each([
  ['```js', true],
  ['```js\na', true],
  ['```js\na\n', true],
  ['```js\na\n\n', true],
  ['```js\na\n```', false],
  ['```js\n```\n', false],
])('knows whether more code may come: %j', (text, isOpen) => {
  expect(read(text).blocks).toMatchObject([{ type: 'code', isOpen }]);
});

it('keeps the identity of what did not change', () => {
  const reader = new MarkdownReader();
  const { blocks: before } = read('# a\n\ntext\n\n| a |\n|---|\n| 1 |\n| 2', reader);
  const { blocks: after } = read('# a\n\ntext\n\n| a |\n|---|\n| 1 |\n| 23 |\n\nend\n', reader);
  expect(after[0]).toBe(before[0]);
  expect(after[1]).toBe(before[1]);
  const rows = (blocks: typeof before) => (blocks[2].type === 'table' ? blocks[2].rows : []);
  expect(rows(after)[0]).toBe(rows(before)[0]);
  expect(rows(after)[1]).not.toBe(rows(before)[1]);

  const { blocks: changed } = read('# a\n\nother text\n\nend\n', reader);
  expect(changed[0]).toBe(before[0]);
  expect(changed[1]).toEqual({ type: 'paragraph', text: 'other text', isTight: false });
});
