// @vitest-environment jsdom
import { act, type ComponentProps } from 'react';
import { Provider } from 'react-redux';
import { MemoryRouter, useLocation } from 'react-router';
import { afterEach, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { drawn } from '~/ui/drawn';
import { appStore } from '~/chat/engine/store/store';
import { initTranslations } from '~/i18n/translate';
import { EnhancedText } from './EnhancedText';

const toast = vi.hoisted(() => vi.fn());
vi.mock('antd-mobile', () => ({ Toast: { show: toast } }));

const page = document.body;
/** What the host was asked to open or to save, and what it was given to copy. */
let opened: string[];
let saved: string[][];
let copied: string[];

const Path = () => <output>{useLocation().pathname}</output>;

async function draw(
  text: string,
  properties: ComponentProps<typeof EnhancedText> = {},
): Promise<HTMLElement> {
  await drawn(
    <Provider store={appStore}>
      <MemoryRouter>
        <EnhancedText text={text} itemContextId="c1" {...properties} />
        <Path />
      </MemoryRouter>
    </Provider>,
  );
  return page.querySelector<HTMLElement>('.enhanced-text-wrapper')!;
}

async function tap(selector: string): Promise<void> {
  await act(async () =>
    page.querySelector(selector)!.dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true })),
  );
}

beforeAll(async () => {
  vi.stubGlobal('MathMLElement', Element);
  initTranslations('en-US');
  await import('./elements/formula/TypesetFormula');
  await import('./elements/code/HighlightedCode');
});
beforeEach(() => {
  opened = [];
  saved = [];
  copied = [];
  window.dsBridge = { hasNativeMethod: () => true } as unknown as typeof window.dsBridge;
  window.zlobject = {
    shellreq: (command: string) => {
      const { operate, data } = JSON.parse(command);
      if (operate === 'openurl') opened.push(data.url);
    },
    downOrvexFile: (name: string, url: string) => saved.push([name, url]),
    pasteboard: (text: string) => copied.push(text),
  } as unknown as typeof window.zlobject;
});
afterEach(() => {
  delete window.zlobject;
  vi.unstubAllGlobals();
});

describe('links', () => {
  const files = 'http://localhost:3000/trellin/estuary/c1/project/out';
  it.each([
    [
      'an entity',
      '[茅台](#ner:600519.SH-stockCN)',
      '<a class="ner-item" href="#ner:600519.SH-stockCN" data-entity-id="600519.SH" data-entity-type="stockCN">茅台</a>',
    ],
    ['no entity', '[茅台](ner:nothing)', '<span>茅台</span>'],
    [
      'a page',
      '[**a**](https://a.example/x)',
      '<a class="zoltlink" href="https://a.example/x" data-mylink="https://a.example/x"><strong>a</strong></a>',
    ],
    [
      'a bare address',
      'www.a.example',
      '<a class="zoltlink" href="http://www.a.example" data-mylink="http://www.a.example">www.a.example</a>',
    ],
    [
      'an address defined elsewhere',
      '[a][1]\n\n[1]: https://a.example',
      '<a class="zoltlink" href="https://a.example" data-mylink="https://a.example">a</a>',
    ],
    ['a script', '[a](javascript:alert%28%27http%27%29)', '<span>a</span>'],
    ['nowhere', '[a](#)', '<span data-mylink="#">a</span>'],
    [
      'a table of the answer',
      '[a](tableReference?1)',
      '<a class="tableReference" data-mylink="tableReference?1">a</a>',
    ],
  ])('to %s', async (_name, text, html) => {
    expect((await draw(text)).firstElementChild!.innerHTML).toBe(html);
  });

  it.each([
    [
      '[报告](project/out/report.pdf)',
      {
        mylink: `${files}/report.pdf`,
        originalUrl: 'project/out/report.pdf',
        filename: 'report.pdf',
        canpreview: 'true',
      },
    ],
    [
      '[报告](file:///project/out/deck.pptx)',
      {
        mylink: `${files}/deck.pptx`,
        originalUrl: '/project/out/deck.pptx',
        filename: 'deck.pptx',
        canpreview: 'false',
      },
    ],
    [
      '[结果](https://a.example/x.csv)',
      {
        mylink: 'https://a.example/x.csv',
        originalUrl: 'https://a.example/x.csv',
        filename: '结果',
        canpreview: 'true',
      },
    ],
    [
      'https://a.example/x.csv',
      {
        mylink: 'https://a.example/x.csv',
        originalUrl: 'https://a.example/x.csv',
        filename: 'x.csv',
        canpreview: 'true',
      },
    ],
  ])('to files are cards: %s', async (text, data) => {
    const card = (await draw(text)).querySelector<HTMLElement>('.zolt-file-card')!;
    expect({ ...card.dataset }).toEqual(data);
    expect(card.querySelectorAll('.zolt-file-action')).toHaveLength(data.canpreview === 'true' ? 2 : 1);
  });
});

it('opens the links of a diagram elsewhere', async () => {
  const text = await draw(
    '```mermaid\ngantt\ndateFormat YYYY-MM-DD\na :a, 2026-01-01, 3d\nclick a href "https://a.example/"\n```',
    { isDone: true },
  );
  await vi.waitFor(() => expect(text.querySelector('svg a')).not.toBeNull());
  const event = new MouseEvent('click', { bubbles: true, cancelable: true });
  text.querySelector('svg a')!.dispatchEvent(event);
  expect(event.defaultPrevented).toBe(true);
  expect(opened).toEqual(['https://a.example/']);
});

describe('raw HTML', () => {
  it.each([
    [
      'loses what could do harm',
      '<b class="root-error zoltlink" onclick="a()" style="color:red">a</b><script>b</script><img src=https://a.example/x.png onerror=c>',
      '<b class="zoltlink">a</b><img class="wu-image" data-origin-src="//a.example/x.png" referrerpolicy="no-referrer" src="//a.example/x.png">',
    ],
    [
      'keeps safe addresses only',
      '<span data-mylink="javascript:a">a</span><a href="javascript:b">b</a>',
      '<span data-mylink="">a</span><span>b</span>',
    ],
    [
      'is no comparison',
      'PE <MA20 and volume >MA5, List<String>',
      'PE &lt;MA20 and volume &gt;MA5, List&lt;String&gt;',
    ],
    ['may lack its end', 'a <title> b', 'a &lt;title&gt; b'],
    ['is not shown where it is closed', 'a <final>b</final>', 'a b'],
    ['holds markdown', 'a <u>b **c**</u><br>d', 'a <u>b <strong>c</strong></u><br>d'],
  ])('%s', async (_name, text, html) => {
    expect((await draw(text, { isDone: true })).querySelector('.enhanced-text-p')!.innerHTML).toBe(html);
  });

  it('may stand around other blocks', async () => {
    const text = await draw('<details><summary>More</summary>\n\n- **a**\n\n</details>\n\nend');
    expect(text.querySelector('details')!.innerHTML).toContain('<ul><li><strong>a</strong></li></ul>');
    expect(text.lastElementChild!.textContent).toBe('end');
  });

  it('can’t stop the page by what it nests and spans', async () => {
    const folds = '<details><summary>s</summary>\n\n'.repeat(300) + 'end' + '\n\n</details>'.repeat(300);
    const text = await draw(`${folds}\n\n<table><tr><td rowspan=65534 colspan=2>x</td></tr></table>`);
    expect(text.textContent).toMatch(/(s\s+){300}end/);
    expect(text.querySelectorAll('details')).toHaveLength(10);
    expect(text.querySelector('td')?.outerHTML).toBe('<td colspan="2">x</td>');
  });
});

it.each([
  ['$ 5\\% $ mid', 'span', 'mid'],
  ['a $ x_{1} + y_{2} $ b', 'span', 'a '],
  ['$$x$$', 'div', ''],
  ['\\[ \\left[ x \\right] \\]', 'div', ''],
  ['[1] words', 'div', ' words'],
])('typesets %s', async (text, tag, words) => {
  const formula = (await draw(text)).querySelector('.paragraph-math')!;
  expect(formula.localName).toBe(tag);
  expect(formula.querySelector('math')).not.toBeNull();
  expect(formula.parentElement!.textContent).toContain(words);
});

it.each([
  'costs $5 and $6 today',
  '$5 to $6 a share',
  'from $ 5 to $ 6',
  'a [1] b',
  '[^1]: note',
  '$AAPL 上涨 3%，$TSLA 下跌 2%',
  '[重要：营收增长12%，净利润下降8%]',
  '(110-100)/100*100% = 10/100*100%',
  '每股收益*市盈率=50，市值=股价*总股本',
  '收入=单价*数量*折扣',
  '>30%：高估',
  '净利润*、营收*（亿元）和现金流*：未经审计',
  '*未经审计、*同上',
  '*ST康美和*ST华仪，已撤销*ST。',
  'where $P$ is the price and $E$ the earnings',
  'about $5 [x](https://a.example) and $6',
])('leaves %s alone', async (text) => {
  const shown = await draw(text);
  expect(shown.querySelector('math')).toBeNull();
  expect(shown.textContent).toBe(text.replace(/\[x\].*?\)/, 'x'));
});

it('still takes asterisks for emphasis between Chinese words', async () => {
  const { innerHTML } = await draw('x=1，这是*重点*内容，**注：**内容**（一）**、*“二”*');
  expect(innerHTML).toContain(
    '这是<em>重点</em>内容，<strong>注：</strong>内容<strong>（一）</strong>、<em>“二”</em>',
  );
});

it.each(['a $ \\frac{ $ b', 'a $ \\def\\a{x}\\a $ b'])(
  'shows the source of a formula that cannot be typeset: %s',
  async (text) => expect((await draw(text)).textContent).toBe(text),
);

it('ends a line once, however often the text says so', async () => {
  const text = await draw('a\nb  \nc<br>\nd\n<br>e');
  expect(text.querySelectorAll('.enhanced-text-line-end')).toHaveLength(1);
  expect(text.querySelectorAll('br')).toHaveLength(4);
});

describe('taps', () => {
  it('open the security, the page and the file that they mean', async () => {
    await draw('[茅台](#ner:600519.SH-stockCN) [**a**](https://a.example/x) [b](project/b.zip)');
    await tap('.zoltlink strong');
    expect(opened).toEqual(['https://a.example/x']);
    await tap('.zolt-file-card-name');
    expect(saved).toEqual([]);
    // The page looks whether the file is there before the host fetches it.
    vi.stubGlobal('fetch', async () => new Response('PK'));
    await tap('.zolt-file-action-download svg');
    await vi.waitFor(() => expect(saved).toHaveLength(1));
    expect(saved).toEqual([['b.zip', 'http://localhost:3000/trellin/estuary/c1/project/b.zip']]);
    await tap('.ner-item');
    expect(page.querySelector('output')!.textContent).toBe('/assets/stock/600519.SH');
  });

  it('copy tables with their empty cells, and code', async () => {
    await draw(
      '| a | b | c |\n|---|---|---|\n| 1 | | **3**  x |\n| | | |\n| =1+A1 | -3% (y) | +HYPERLINK("x") |\n\n```js\nlet a;\n```',
    );
    await tap('.copy-button-table svg');
    await tap('.copy-code-btn');
    expect(copied).toEqual([`a\tb\tc\n1\t\t3 x\n'=1+A1\t-3% (y)\t'+HYPERLINK("x")`, 'let a;']);
    expect(toast).toHaveBeenCalledWith({ content: 'Copy successfully' });
  });

  it('open the passages of a marker once', async () => {
    const linkList = [
      { jumpFun: 'newsJump' as const, url: { text: 'News' } },
      { url: { url: '/keshTable?qaid=7&arrayIndex=0' } },
    ];
    const marker = '[#](localhosturl?1&0&4&NEWS::item::1&6&8&NEWS::GROUP::2&0&1&Kesh)';
    await draw(`a${marker}`, { linkList, questionIndexID: '7', question: 'Q' });
    const listener = vi.fn();
    const leave = appStore.subscribe(listener);
    await tap('.localhost-url-news');
    await tap('.localhost-url-news');
    leave();
    expect(listener).toHaveBeenCalledTimes(1);
    const viewData = { question: 'Q', index: '7', itemContextId: 'c1', uiState: { children: undefined } };
    const url = { text: 'News' };
    expect(appStore.getState().a2a.popSuggestData).toEqual({
      isShowPop: true,
      flag: 'NEWS',
      value: [
        [
          { index: 1, start: 0, end: 4, type: 'NEWS', viewData, url },
          { index: 1, start: 6, end: 8, type: 'NEWS', viewData, url },
        ],
      ],
    });
  });
});
