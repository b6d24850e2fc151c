import { expect, it } from 'vitest';
import { sizeText } from './sizeText';

const exact = { isTrimmed: false } as const;

it.each([
  [1023, {}, '1023 B'],
  ['2048', {}, '2 KB'],
  [1536, {}, '1.5 KB'],
  [2_097_152, {}, '2 MB'],
  [2_097_152, exact, '2.0 MB'],
  [1536, { ...exact, digits: { KB: 0 } }, '2 KB'],
  [10_240, { digits: { KB: 0 } }, '10 KB'],
  [0, {}, ''],
  [undefined, { fallback: '0 B' }, '0 B'],
])('writes %j bytes with %j as %s', (size, options, text) => {
  expect(sizeText(size, options)).toBe(text);
});
