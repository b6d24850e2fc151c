// @vitest-environment jsdom
import { beforeEach, expect, it, vi } from 'vitest';
import { whenReleased } from './whenReleased';

const send = (name: string) => window.dispatchEvent(new Event(name));
const act = vi.fn();

beforeEach(() => {
  vi.useFakeTimers();
  act.mockClear();
});

it('waits for the finger to go and for its click, and does each thing once', () => {
  whenReleased(act);
  expect(act).toHaveBeenCalledTimes(1);
  send('pointerdown');
  whenReleased(act);
  whenReleased(act);
  send('pointerup');
  vi.advanceTimersByTime(99);
  expect(act).toHaveBeenCalledTimes(1);
  vi.advanceTimersByTime(1);
  expect(act).toHaveBeenCalledTimes(2);
});

it('doesn’t wait for ever when nobody tells that the finger has gone', () => {
  send('pointerdown');
  whenReleased(act);
  vi.advanceTimersByTime(5_000);
  expect(act).toHaveBeenCalledTimes(1);
});
