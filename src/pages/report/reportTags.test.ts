// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { cleanReport } from './cleanReport';
import { activateTags } from './reportTags';

const tag = (type: number, text: string, rest = 'id="1"') => `<AI type="${type}" ${rest}>${text}</AI>`;

it.each([
  ['the first and the last of equal tags', `${tag(6, 'a')}${tag(6, 'a')}<p>${tag(6, 'a')}</p>`, 'a-a'],
  ['tags that differ in their text', tag(6, 'a') + tag(6, 'b') + tag(6, 'b') + tag(6, 'a'), 'abba'],
  [
    'tags that differ in a field which nobody here knows',
    [1, 2, 3].map((field) => tag(4, `${field}`, `id="location" windfield="${field}"`)).join(''),
    '123',
  ],
  [
    'types that lead somewhere',
    [3, 4, 5, 7, 12, 26].map((type) => tag(type, `${type},`)).join(''),
    '-4,-7,-26,',
  ],
  [
    'companies that have a code, however often they occur',
    tag(2, 'a', `parm="{companycode:'1'}"`).repeat(3) + tag(8, 'b', 'parm="{}"') + tag(8, 'c', 'parm="?"'),
    'aaa--',
  ],
])('underlines %s', (_name, html, expected) => {
  document.body.textContent = '';
  document.body.append(cleanReport(html));
  activateTags(document.body);
  const shown = [...document.querySelectorAll('ai')].map((one) =>
    one.classList.contains('_active') ? one.textContent : '-',
  );
  expect(shown.join('')).toBe(expected);
});
