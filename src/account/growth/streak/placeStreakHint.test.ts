import { expect, it } from 'vitest';
import { placeStreakHint } from './placeStreakHint';

it.each([
  ['below its node', { anchor: 200, width: 100 }, 130],
  ['within the block at its left', { anchor: 40, width: 100 }, 0],
  ['within the block at its right', { anchor: 330, width: 100 }, 220],
  ['within the screen when it is wider than the block', { anchor: 40, width: 330 }, -12],
])('puts a hint %s', (_name, hint, left) => {
  const screen = { bounds: { left: 20, right: 340 }, viewportWidth: 360, trackLeft: 20 };
  expect(placeStreakHint({ ...screen, ...hint })).toBe(left);
});
