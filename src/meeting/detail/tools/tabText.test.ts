// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { markPhrase } from './markPhrase';
import { hasVisibleText, visibleTabText } from './visibleText';

function tab(html: string): HTMLElement {
  const element = document.createElement('div');
  element.innerHTML = html;
  return element;
}

it.each<[string, string, string]>([
  ['lines', '<h2>一</h2><p>a <b>b</b>\n  c</p><ul><li>d</li><li>e</li></ul>', '一\na b c\nd\ne'],
  ['a line end', 'a<br>b', 'a\nb'],
  [
    'numbers under their headers',
    '<table><tr><th></th><th>a</th><th>b</th></tr><tr><td>c</td><td></td><td><p>1</p><p>2</p></td></tr></table><p>d</p>',
    '\ta\tb\nc\t\t1 2\nd',
  ],
  ['no controls', '<p>a</p><button>b</button><div role="button"><p>c</p></div>', 'a\nc'],
  ['nothing hidden', '<p hidden>a</p><p aria-hidden="true">b</p>', ''],
  ['no excuses', '<div class="status-panel">会议纪要尚未生成</div><i> </i>', ''],
])('copies %s', (_name, html, text) => {
  expect(visibleTabText(tab(html))).toBe(text);
  expect(hasVisibleText(tab(html))).toBe(text !== '');
});

it.each<[string, string, string, number]>([
  ['more than once', 'Abcabc', 'abc', 2],
  ['across elements', '<p>毛利<b>率</b>提升</p>', '利率提', 1],
  ['not from one line to the next', '<p>毛利</p><p>率</p>', '利率', 0],
  ['as it is written', 'a.b axb', 'a.b', 1],
  ['not in controls', '<button>a</button>', 'a', 0],
])('finds a phrase %s', (_name, html, phrase, count) => {
  const root = tab(html);
  const marks = markPhrase(root, phrase);
  expect(marks.count).toBe(count);
  const marked = Array.from(root.querySelectorAll('mark'), (mark) => mark.textContent).join('');
  expect(marked.toLowerCase()).toBe(phrase.repeat(count));
  expect(root.textContent).toBe(tab(html).textContent);
  marks.remove();
  expect(root.innerHTML).toBe(tab(html).innerHTML);
});

it('lets others change a text that is marked', () => {
  const root = tab('<p>one two</p><p>two</p>');
  const marks = markPhrase(root, 'two');
  const [first, second] = Array.from(root.querySelectorAll('p'), ({ firstChild }) => firstChild as Text);
  first.data = 'three';
  second.parentElement!.removeChild(second);
  marks.remove();
  expect(root.innerHTML).toBe('<p>three</p><p></p>');
});
