import { expect, it } from 'vitest';
import { readEntry } from './readEntry';

it.each([
  ['1,234.5', 1234.5],
  ['１，０００', 1000],
  ['1.13 万', 11_300],
  ['￥50000元', 50_000],
  ['50k', 50_000],
  ['$50,000', Number.NaN],
  ['.5', 0.5],
  ['1680,5', Number.NaN],
  ['五百', Number.NaN],
  [' ', Number.NaN],
])('reads %j as people mean it', (text, number) => expect(readEntry(text)).toBe(number));
