import { expect, it } from 'vitest';
import { isBackSwipe } from './isBackSwipe';

it.each([
  ['quick', 30, 5, 100, true],
  ['to the left', -30, 5, 100, true],
  ['slow and short', 30, 5, 500, false],
  ['slow and far', 40, 5, 2000, true],
  ['rather downwards', 40, 30, 100, false],
  ['a trembling finger', 8, 0, 1, false],
])('takes a swipe for what it is: %s', (_name, dx, dy, duration, isSwipe) => {
  expect(isBackSwipe(dx, dy, duration, 400)).toBe(isSwipe);
});
