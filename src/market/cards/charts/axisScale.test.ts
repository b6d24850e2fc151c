/*
 * Checks the round bounds, steps and tick counts of single axes, and that a right axis takes over
 * the tick count of the left one while still covering its own values.
 */
import { describe, expect, it } from 'vitest';
import { dualAxisScale, niceAxisScale } from './axisScale';

describe('niceAxisScale', () => {
  // For 103 to 187 the raw step is 84 / 5 = 16.8, rounded up to 20, which widens the bounds to 100
  // and 200.
  it.each([
    [[5], 6, [4.4, 5.6, 0.2, 7]],
    [[0, 0], 6, [0, 1, 0.2, 6]],
    [[2, 2], 6, [0, 2, 0.4, 6]],
    [[-3, -3], 6, [-3, 0, 1, 4]],
    [[103, null, 187], 6, [100, 200, 20, 6]],
    [[1200, 2300], 6, [1000, 2500, 250, 7]],
    [[-12, 35, NaN], 6, [-20, 40, 10, 7]],
    [[12.3, 45.6, 30], 6, [10, 50, 10, 5]],
    [[0.0123, 0.0456], 6, [0.01, 0.05, 0.01, 5]],
    [[10.21, 10.87], 6, [10.2, 10.95, 0.15, 6]],
    [[1.2, 1.5, 1.8], 5, [1, 1.8, 0.2, 5]],
  ])('%j in %i ticks', (values, ticks, [min, max, interval, tickCount]) => {
    expect(niceAxisScale(values, ticks)).toEqual({ min, max, interval, tickCount });
  });

  it('has no scale without numbers', () => {
    expect(niceAxisScale([null, NaN])).toEqual({});
  });
});

it.each([
  [[1.2, 1.5, 1.8], [10.5, 12.8], 5],
  [[0.8, 1.1], [20.1, 25.3], 6],
  [[3, 3.1], [-1e6, 7], 6],
])('gives both axes the same ticks, which reach over all values: %j, %j', (left, right, ticks) => {
  const scales = dualAxisScale(left, right, ticks);
  expect(scales.right.tickCount).toBe(scales.left.tickCount);
  // Equal counts alone would also pass if the ticks cut off a value.
  expect(scales.right.min).toBeLessThanOrEqual(Math.min(...right));
  expect(scales.right.max).toBeGreaterThanOrEqual(Math.max(...right));
});
