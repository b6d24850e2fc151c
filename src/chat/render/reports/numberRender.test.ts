/*
 * Runs numberRender and percentRender on the same inputs, with default digits, to pin down where
 * they differ: numeric texts, infinite texts and sentinels.
 */
import { expect, it } from 'vitest';
import { numberRender, percentRender } from './numberRender';

it.each([
  [1234567.891, '1,234,567.89', '1,234,567.89%'],
  [-0.001, '0.00', '0.00%'],
  [-5.5, '-5.50', '-5.50%'],
  [-2147483647, '--', '--%'],
  ['3.5', '3.5', '3.50%'],
  ['n/a', 'n/a', 'n/a'],
  ['Infinity', 'Infinity', '--'],
  ['', '--', '--'],
  [null, '--', '--'],
])('shows %j as %s and %s', (value, number, percent) => {
  expect([numberRender(value), percentRender(value)]).toEqual([number, percent]);
});
