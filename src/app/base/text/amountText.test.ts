// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { amountText } from './amountText';

const english = { language: 'en-US' } as const;

it.each([
  [123_456_789, {}, '1.23亿'],
  ['-12345', {}, '-1.23万'],
  [9999, {}, '9999.00'],
  [2e12, {}, '20000.00亿'],
  [2e12, { hasTrillions: true }, '2.00万亿'],
  [123_456_789, english, '123.46M'],
  [1234, english, '1.23K'],
  [2e12, english, '2000.00B'],
  [2e12, { ...english, hasTrillions: true }, '2.00T'],
  [1.5e8, { isTrimmed: true, suffix: '股' }, '1.5亿股'],
  [100, { isTrimmed: true, digits: 0 }, '100'],
  [1e8, { isTrimmed: true }, '1亿'],
  [60_400, { digits: 0 }, '6万'],
  [320.4, { smallDigits: 0 }, '320'],
  [1234.5, { isGrouped: true }, '1,234.50'],
  [-123_456, { isGrouped: true, digits: 4 }, '-12.3456万'],
  [1.2345678e12, { isGrouped: true }, '12,345.68亿'],
  [-0.001, {}, '0.00'],
  [0, {}, '0.00'],
  [null, {}, '--'],
  ['', { fallback: '' }, ''],
  ['nan', {}, '--'],
])('writes %j with %j as %s', (value, options, text) => {
  expect(amountText(value, options)).toBe(text);
});
