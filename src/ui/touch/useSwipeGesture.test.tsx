// @vitest-environment jsdom
import { type MouseEvent, type TouchEvent, useEffect } from 'react';
import { beforeEach, expect, it, vi } from 'vitest';
import { drawn } from '../drawn';
import { useSwipeGesture } from './useSwipeGesture';

const onNext = vi.fn();
const onBack = vi.fn();
let handlers: ReturnType<typeof useSwipeGesture>;

function Slides() {
  const swipe = useSwipeGesture({ onNext, onBack });
  useEffect(() => {
    handlers = swipe;
  });
  return null;
}

const touching = (...points: number[][]) =>
  ({
    touches: points.map(([clientX, clientY], identifier) => ({ identifier, clientX, clientY })),
  }) as unknown as TouchEvent;
const lifting = ([clientX, clientY]: number[]) =>
  ({ touches: [], changedTouches: [{ identifier: 0, clientX, clientY }] }) as unknown as TouchEvent;

beforeEach(async () => {
  onNext.mockClear();
  onBack.mockClear();
  await drawn(<Slides />);
});

it.each([
  ['left', [[60, 5]], 1, 0],
  ['right', [[140, 5]], 0, 1],
  ['too short', [[61, 0]], 0, 0],
  ['more down than aside', [[60, 39]], 0, 0],
  [
    'down first, then left',
    [
      [95, 20],
      [40, 20],
    ],
    0,
    0,
  ],
])('a swipe %s', (_name, path, next, back) => {
  handlers.onTouchStart(touching([100, 0]));
  for (const point of path) handlers.onTouchMove(touching(point));
  handlers.onTouchEnd(lifting(path[path.length - 1]));
  expect([onNext.mock.calls.length, onBack.mock.calls.length]).toEqual([next, back]);
});

it('ends with a second finger', () => {
  handlers.onTouchStart(touching([100, 0]));
  handlers.onTouchMove(touching([80, 0], [200, 0]));
  handlers.onTouchEnd(lifting([20, 0]));
  expect(onNext).not.toHaveBeenCalled();
});

it('swallows the click after a drag, and no other', () => {
  const click = { preventDefault: vi.fn(), stopPropagation: vi.fn() };
  const send = () => handlers.onClickCapture(click as unknown as MouseEvent);
  handlers.onTouchStart(touching([100, 0]));
  send();
  expect(click.stopPropagation).not.toHaveBeenCalled();
  handlers.onTouchMove(touching([90, 0]));
  send();
  expect(click.stopPropagation).toHaveBeenCalledOnce();
});
