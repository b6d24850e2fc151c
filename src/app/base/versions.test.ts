/*
 * Checks that versions compare by number in each part, so 23.10.0 counts as later than 23.9.0.
 */
import { expect, it } from 'vitest';
import { checkVersion } from './versions';

it.each([
  ['23.6.1', '23.6.0', true],
  ['23.6.0', '23.6.0', true],
  ['23.10.0', '23.9.0', true],
  ['23.5.9', '23.6.0', false],
])('version %s against %s: %s', (version, reference, isLater) => {
  expect(checkVersion(version, reference)).toBe(isLater);
});
