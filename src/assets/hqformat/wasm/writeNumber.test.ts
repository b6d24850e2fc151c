import { expect, it } from 'vitest';
import { writeFixed, writePrice } from './writeNumber';

const bytes = new Uint8Array(64);
const written = (end: number) => new TextDecoder().decode(bytes.subarray(1, end));
const fixed = (value: number, decimals: number) =>
  written(writeFixed(bytes, 1, Float64Array.of(value), decimals));

it('writes what toFixed gives, but no minus before zero', () => {
  const edges = [
    0,
    0.005,
    1.005,
    0.125,
    1.45,
    8.345,
    99.995,
    1e7,
    99_999_999.5,
    123_456_789.987,
    2 ** 51,
    1e21,
    5e-324,
  ];
  // Numbers of every size, in a fixed order.
  const others = Array.from(
    { length: 20_000 },
    (_, index) => (((index * 7919) % 10_007) / 10 ** (index % 9)) * 10 ** (index % 13),
  );
  const wrong = [...edges, ...others, ...others.map((value) => -value)].filter((value) =>
    [0, 1, 2, 4, 8].some((decimals) => {
      const text = value.toFixed(decimals);
      return fixed(value, decimals) !== (Number(text) === 0 ? text.replace('-', '') : text);
    }),
  );
  expect(wrong).toEqual([]);
  expect(fixed(1.5, 31)).toBe('1.5'.padEnd(33, '0'));
});

it.each([
  [1_012_500_000, 2, '10.13'],
  [-1, 2, '0.00'],
  [-1, 8, '-0.00000001'],
  [123_456_789_012_345, 0, '1234568'],
  [9_000_000_000_000_000_000, 3, '90000000000.000'],
])('writes a price of %d hundred-millionths with %d decimals', (units, decimals, text) => {
  expect(written(writePrice(bytes, 1, Float64Array.of(units), decimals))).toBe(text);
});
