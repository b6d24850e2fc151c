import { expect, it } from 'vitest';
import { assignWheelSliceTones, formatCouponDiscount, wheelLandingAngle } from './wheelSlices';

it.each([
  ['credits coupon makeup credits coupon makeup', 'a b makeup a b makeup'],
  ['credits credits credits credits', 'a b c b'],
  ['makeup makeup', 'makeup b'],
  ['makeup', 'makeup'],
])('colours %s as %s', (kinds, tones) => {
  expect(assignWheelSliceTones(kinds.split(' ').map((kind) => ({ kind })))).toEqual(tones.split(' '));
});

it.each([
  [0, 2, 8, 1350],
  [1350, 0, 8, 2520],
  [0, 0, 8, 1440],
  [725, 1, 4, 2430],
])('turns on from %i° to slice %i of %i at %i°', (current, position, count, angle) => {
  expect(wheelLandingAngle(current, position, count)).toBe(angle);
});

it('writes discounts with a decimal only where there is one', () => {
  expect([85, 90].map(formatCouponDiscount)).toEqual(['8.5', '9']);
});
