import { expect, it } from 'vitest';
import { numberFormat } from './numberFormat';

it.each<[unknown, number | undefined, unknown]>([
  [1234567.891, undefined, '1,234,567.89'],
  ['-1234.5', 0, '-1,235'],
  [0.123456, 4, '0.1235'],
  [1e-7, undefined, '0.00'],
  ['abc', undefined, 'abc'],
  ['', undefined, ''],
  ['1,234', undefined, '1,234'],
  [null, undefined, null],
  [Infinity, undefined, NaN],
])('toThousands(%j, %s) is %j', (value, digits, text) => {
  expect(numberFormat.toThousands(value, digits)).toBe(text);
});

it.each<[unknown, number | undefined, unknown]>([
  ['-1234.567', undefined, '-1234.57'],
  [2, 1, '2.0'],
  ['1,234', undefined, '1,234'],
  [null, undefined, null],
])('toFixed(%j, %s) is %j', (value, digits, text) => {
  expect(numberFormat.toFixed(value, digits)).toBe(text);
});

it('shows dashes in empty cells', () => {
  expect(['', 0, 'text'].map(numberFormat.tableTextFormat)).toEqual(['--', '--', 'text']);
});

it('cuts dates and reads JSON', () => {
  expect(numberFormat.addConnector(20240131)).toBe('2024-01-31');
  expect(numberFormat.addConnector('')).toBe('');
  expect(['{"a":1}', '{', 5].map(numberFormat.toJsonObject)).toEqual([{ a: 1 }, null, 5]);
});
