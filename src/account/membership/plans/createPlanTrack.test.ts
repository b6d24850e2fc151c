import { expect, it } from 'vitest';
import { cardsAfter, nearestSlide } from './createPlanTrack';

it.each([
  ['a slow drag of a fifth', -60, 0, 1],
  ['a tenth', -30, 0, 0],
  ['a tenth to the right, quickly', 30, 1.2, -1],
  ['a throw', -100, -9, 3],
])('moves on after %s', (_case, offset, speed, cards) => {
  expect(cardsAfter(offset, speed, 300)).toBe(cards);
});

it.each([
  [3, 4, 3],
  [2, 4, 2],
  [0, 7, 8],
])('finds card %i from slide %i the shorter way', (card, position, slide) => {
  expect(nearestSlide(card, position, 4)).toBe(slide);
});
