import { expect, it } from 'vitest';
import { placeRowMenu } from './placeRowMenu';

const phone = { innerWidth: 390, innerHeight: 844 };
const row = (top: number, left = 84) => ({ left, top, bottom: top + 44 });

it.each([
  ['below the row', row(100), 3, phone, { width: 250, left: 84, top: 152 }],
  ['above a row near the end', row(760), 3, phone, { width: 250, left: 84, top: 612 }],
  [
    'within a narrow window',
    row(100, 60),
    3,
    { ...phone, innerWidth: 260 },
    { width: 240, left: 10, top: 152 },
  ],
  ['within a low window', row(60), 3, { ...phone, innerHeight: 200 }, { width: 250, left: 84, top: 10 }],
])('puts the menu %s', (_name, pressed, count, size, place) => {
  expect(placeRowMenu(pressed, count, size)).toEqual(place);
});
