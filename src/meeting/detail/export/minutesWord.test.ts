// @vitest-environment jsdom
import { parseAsync, renderDocument } from 'docx-preview';
import { expect, it } from 'vitest';
import { writeMinutesWord } from './minutesWord';

// The empty strings in the last case are the blank paragraphs that follow each table and keep two
// of them from merging.
it.each([
  ['blanks between words', '<p><b>Revenue</b> <b>grew</b> by <i>12%</i></p>', ['Revenue grew by 12%']],
  ['lines of code', '<pre><code>a\n  b\n</code></pre>', ['a', '  b']],
  [
    'a formula as it was written',
    '<p>x <math><semantics><mfrac><mi>a</mi><mi>b</mi></mfrac><annotation>\\frac{a}{b}</annotation></semantics></math></p>',
    ['x \\frac{a}{b}'],
  ],
  [
    'tables apart',
    '<table><tr><td>a</td></tr></table><table><tr><td>b</td></tr></table>',
    ['a', '', 'b', ''],
  ],
])('writes %s', async (_name, html, lines) => {
  const paper = document.createElement('div');
  paper.innerHTML = html;
  const file = await writeMinutesWord(paper, 'title');
  const shown = document.createElement('div');
  // The file is read back by another library, so the cases compare what a reader would show and
  // not the XML inside.
  shown.append(...((await renderDocument(await parseAsync(file), { inWrapper: false })) as Node[]));
  // `textContent` passes over `br`, so line breaks have to become characters before the paragraphs
  // are split into lines.
  for (const end of shown.querySelectorAll('br')) end.replaceWith('\n');
  const paragraphs = Array.from(shown.querySelectorAll('article p'), ({ textContent }) => textContent);
  expect(paragraphs.join('\n').split('\n')).toEqual(lines);
});
