import { beforeAll, expect, it } from 'vitest';
import { initTranslations } from '~/i18n/translate';
import { fileNameFromUrl, formatFileSize, getNewHref, rewritePelmoResourceUrl } from './dataHelpers';
import { AI_BRAND_HOST } from '../settings';

beforeAll(() => initTranslations('en-US'));

it.each<[unknown, string | 0]>([
  [999, '999.00 B'],
  [1000, '0.98 KB'],
  [1048576, '1.00 MB'],
  [0, 0],
  [-5, 0],
  ['12', 0],
])('%j bytes are %s', (size, text) => {
  expect(formatFileSize(size)).toBe(text);
});

it.each([
  ['files/%E6%8A%A5%E5%91%8A.pdf', '报告.pdf'],
  ['https://host.test/get?id=1&fileName=%E6%8A%A5%E5%91%8A.pdf', '报告.pdf'],
  ['/get?fileName=%25E6%258A%25A5.pdf', '报.pdf'],
  ['/get?name=100%25.csv', '100%.csv'],
  ['/get?name=..%2F..%5Cstart.sh', 'start.sh'],
  ['/a/b%2Fc.txt', 'c.txt'],
  ['https://', 'Table'],
  ['/folder/', 'Table'],
  ['', 'Table'],
])('the file of "%s" is %s', (address, name) => {
  expect(fileNameFromUrl(address)).toBe(name);
});

it('takes public resources of the brand through the own origin', () => {
  const rest = 'a/b.json?v=1';
  expect(rewritePelmoResourceUrl(`https://${AI_BRAND_HOST}/resource/${rest}`)).toBe(
    `/pelmo-resource/${rest}`,
  );
  const foreign = `https://elsewhere.test/?x=https://${AI_BRAND_HOST}/resource/${rest}`;
  expect(rewritePelmoResourceUrl(foreign)).toBe(foreign);
});

it.each([
  ['', { a: {} }, ''],
  ['[a]上涨', {}, [{ newText: '[a]上涨', newHref: '#' }]],
  [
    '[a]上涨。[b] up',
    { a: { text: '茅台', type: 1 }, b: {} },
    [
      { newText: '茅台', newHref: '#' },
      { newText: '上涨。', newHref: '#' },
    ],
  ],
])('takes "%s" apart at its names', (text, entities, parts) => {
  expect(getNewHref(text, entities)).toEqual(parts);
});
