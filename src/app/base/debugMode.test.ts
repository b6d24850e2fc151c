// @vitest-environment jsdom
import { expect, it, vi } from 'vitest';
import { getDebugMode, setDebugMode } from './debugMode';

it('ends the debug mode after half an hour', () => {
  vi.useFakeTimers();
  setDebugMode(true);
  vi.advanceTimersByTime(29 * 60_000);
  expect(getDebugMode().value).toBe(true);
  vi.advanceTimersByTime(2 * 60_000);
  expect(getDebugMode().value).toBe(false);
  vi.useRealTimers();
});
