import { describe, expect, it } from 'vitest';
import type { ReferenceItem } from '../sources/ReferenceItem';
import { buildAnswerLinks } from './buildAnswerLinks';
import { processAnswerText } from './processAnswerText';
import { runningText, withoutHalf } from './runningText';
import { stripDetailsBlocks } from './stripDetailsBlocks';

const news: ReferenceItem = { type: 'N', text: 'News', docId: 'n' };
const table: ReferenceItem = { type: 'Kesh', text: 'Table' };

describe('the sources that citations refer to', () => {
  it.each([
    [
      'one list',
      { refList: [table, { type: 'N' }, news] },
      [
        { url: { url: '/keshTable?qaid=7&arrayIndex=0', title: 'Table' } },
        null,
        { jumpFun: 'newsJump', url: news },
      ],
    ],
    [
      'tables before documents',
      { dataList: { tbQuestion: 'Q' }, suggestList: [news] },
      [{ url: { url: '/keshTable?qaid=7&arrayIndex=0', title: 'Q' } }, { jumpFun: 'newsJump', url: news }],
    ],
    ['none', {}, []],
  ])('%s', (_name, sources, links) => {
    expect(buildAnswerLinks(sources, '7').result).toEqual(links);
  });
});

describe('a finished text', () => {
  const { result: links, ...sources } = buildAnswerLinks({ refList: [news, table, news] }, '7');
  const process = (text: string, options = {}) =>
    processAnswerText({ text, links, sources, ...options }).text;

  it.each([
    ['one passage', '甲【1(12,40)】。', '甲[#](localhosturl?1&12&40&NEWS)。'],
    [
      'the first two of a run, one with two passages',
      '甲【1(0,4)】【2(1~2,3~4)】【3(0,1)】',
      '甲[#](localhosturl?1&0&4&NEWS::GROUP::2&1&2&Kesh::item::2&3&4&Kesh)',
    ],
    [
      'two markers with words between',
      '甲【1(0,4)】乙【3(0,4)】',
      '甲[#](localhosturl?1&0&4&NEWS)乙[#](localhosturl?3&0&4&NEWS)',
    ],
    ['no such source, or no passage', '甲【4(0,4)】乙【1】丙', '甲乙丙'],
    ['the start of a line', '【1(0,4)】甲\n【1(0,4)】乙', '甲\n乙'],
    ['code', '```\na【1(0,4)】\n```【1(0,4)】\n甲', '```\na\n```\n甲'],
    [
      'after code in a list',
      '- ```js\n  a\n  ```\n甲【1(0,4)】',
      '- ```js\n  a\n  ```\n甲[#](localhosturl?1&0&4&NEWS)',
    ],
    ['after code on one line', '```a```\n甲【1(0,4)】', '```a```\n甲[#](localhosturl?1&0&4&NEWS)'],
    [
      'a chart',
      '>>>echarts\n{"a":\n\n"【1(0,4)】"}\n<<<\n\n甲',
      '>>>echarts\n{"a":\n"【1(0,4)】"}\n<<<\n\n甲',
    ],
  ])('links its markers: %s', (_name, text, processed) => {
    expect(process(text)).toBe(processed);
  });

  it('links names where they are plain words', () => {
    const name = (startIndex: number, entity = '茅台') => ({
      entity,
      startIndex,
      endIndex: startIndex + entity.length - 1,
      id: '600519.SH',
      type: 'stockCN',
    });
    const nerList = [[name(0), name(4), name(11)], [name(0), name(1, '台')], [name(3)]];
    const link = '[茅台](#ner:%7B%22id%22%3A%22600519.SH%22%2C%22type%22%3A%22stockCN%22%7D)';
    expect(process('茅台和`茅台`与[买茅台](u)\n\n茅台\n五粮液', { nerList })).toBe(
      `${link}和\`茅台\`与[买茅台](u)\n\n${link}\n五粮液`,
    );
    expect(process('从$5到茅台的$6', { nerList: [[name(4)]] })).toBe(`从$5到${link}的$6`);
  });

  it('marks what a trace has found', () => {
    const citeList = [
      {
        sentence: '甲。',
        traced: [
          { index: 0, start: '1', end: '2' },
          { index: 0, start: 3, end: 4 },
        ],
      },
    ];
    expect(process('甲。乙。', { citeList })).toBe('甲。[#](localhosturl?1&1&2&NEWS::item::1&3&4&NEWS)乙。');
  });
});

describe('a running text', () => {
  it('only ever grows, without markers and halves, wherever it is cut', () => {
    const rest =
      '\n| a | b |\n|---|:-:|\n| **1** | 2 |\n\n$$\n\\frac{a}{b}\n$$\n\\[ x \\]\n甲 $ y_1 $ 乙 <u title="a b">c</u> PE <MA5 and >$5' +
      '\n>>>echarts\n{"a":1}\n<<<\n- a\n---\n```js\nb\n```\n|c| 庚';
    const text = `甲【1(0,10)】【2】乙【注】丙**丁**【3(1~2,3~4)】\n[戊](https://a.example/x)己\`a[0]\`${rest}【4`;
    const show = runningText();
    const shown = Array.from({ length: text.length }, (_, end) => show(text.slice(0, end + 1)));
    expect(shown[text.length - 1]).toBe(
      `甲乙【注】丙**丁**\n[戊](https://a.example/x)己\`a[0]\`${rest.replace('|c| 庚', '')}`,
    );
    for (const [index, part] of shown.slice(1).entries()) expect(part.startsWith(shown[index])).toBe(true);
    expect(show('另一')).toBe('另一');
  });

  it.each([
    ['**甲** 乙**丙', '**甲** 乙'],
    ['甲*', '甲'],
    ['甲 *12.5%', '甲 '],
    ['甲 *12.5%* 和 2*3', '甲 *12.5%* 和 2*3'],
    ['甲 *乙*，丁', '甲 *乙*，丁'],
    ['净利润*、*ST康美', '净利润*、*ST康美'],
    ['甲 ***乙**', '甲 '],
    ['甲 ***乙***，丁', '甲 ***乙***，丁'],
    ['甲[乙](https://a.ex', '甲'],
    ['甲[乙](https://a.example/b_(c)', '甲'],
    ['甲[1] 乙', '甲[1] 乙'],
    ['甲\n| 名称 | 现价 |\n| --', '甲\n'],
    ['| a |\n|---|\n| 1', '| a |\n|---|\n| 1'],
    ['|x| = 3\nso', '|x| = 3\nso'],
    ['甲\n\n$$\\sigma = \\sqrt{\\frac{252}{n-', '甲\n\n'],
    ['甲\n\\[\n x', '甲\n'],
    ['甲 $ x_', '甲 '],
    ['costs $ 5 and', 'costs $ 5 and'],
    ['$TSLA rises', '$TSLA rises'],
    ['甲<u title="乙', '甲'],
    ['PE <MA20 and vol', 'PE <MA20 and vol'],
    ['甲\n>>>ech', '甲\n'],
    ['甲\n-', '甲\n'],
    [`2 ** ${'3'.repeat(90)}`, `2 ** ${'3'.repeat(90)}`],
  ])('waits for the other half of %s', (text, shown) => {
    expect(runningText()(text)).toBe(shown);
    expect(withoutHalf(text)).toBe(shown);
  });
});

it.each([
  ['a closed block', ['a', '<details>b', 'c</details>d', 'e'], ['a', '\nd', 'e']],
  ['one in a single piece', ['a<details>b</details>', 'c'], ['c']],
  ['one that is still open', ['a', '<details>b', 'c'], ['a', '思考中\n']],
])('leaves out what unfolds: %s', (_name, pieces, kept) => {
  expect(stripDetailsBlocks(pieces)).toEqual(kept);
});
