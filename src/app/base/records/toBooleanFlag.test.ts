import { expect, it } from 'vitest';
import { toBooleanFlag } from './toBooleanFlag';

it('reads flags', () => {
  expect([true, 1, '1', ' YES ', 'y'].every(toBooleanFlag)).toBe(true);
  expect([false, 2, '2', 'on', '', null, {}].some(toBooleanFlag)).toBe(false);
});
