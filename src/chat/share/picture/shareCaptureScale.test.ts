// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { shareCaptureScale } from './shareCaptureScale';

it.each([
  [375, 3000, 2],
  [1000, 5000, 1.5],
  [375, 8001, 1.25],
  [375, 13_000, 1],
  [4000, 4000, 1.41],
  [960, 60_000, 1],
])('draws %i × %i pixels at %f', (width, height, scale) => {
  const element = document.createElement('div');
  element.getBoundingClientRect = () => new DOMRect(0, 0, width, height);
  expect(shareCaptureScale(element)).toBe(scale);
});
