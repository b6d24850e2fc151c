import { expect, it } from 'vitest';
import { initTranslations, translate } from '~/i18n/translate';
import { assignWheelSliceTones, formatWheelPrize, wheelLandingAngle, wheelSliceTitle } from './wheelSlices';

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

it.each([
  ['zh-CN', 85, '8.5折', '抽中 8.5 折加油包券'],
  ['zh-CN', 90, '9折', '抽中 9 折加油包券'],
  ['en-US', 85, '15% off', 'Drew a 15%-off booster coupon'],
] as const)('says in %s what a coupon of %i is worth', (language, amount, title, prize) => {
  initTranslations(language);
  const coupon = { id: 'c', kind: 'coupon', amount, name: '' };
  expect([wheelSliceTitle(coupon, translate), formatWheelPrize(coupon, translate)]).toEqual([title, prize]);
});
