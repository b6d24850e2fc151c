import { expect, it } from 'vitest';
import { dateLib } from './dateLib';

it('reads exact formats, UTC and the global language', () => {
  expect(dateLib('2024-02-30', 'YYYY-MM-DD', true).isValid()).toBe(false);
  expect(dateLib.utc('20240131 0930', 'YYYYMMDD HHmm', true).unix()).toBe(1706693400);
  expect(dateLib(0).format('MMMM')).toBe('一月');
});
