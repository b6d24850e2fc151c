// @vitest-environment jsdom
import { act } from 'react';
import { expect, it, vi } from 'vitest';
import { drawn } from '../drawn';
import { useStill } from './useStill';

function Ranking({ order }: { order: string }) {
  const { shown, holdProps } = useStill(order);
  return <p {...holdProps}>{shown}</p>;
}

it('holds what is seen from the finger’s touch until its click has come', async () => {
  vi.useFakeTimers();
  const page = await drawn(<Ranking order="ab" />);
  const point = (type: string) =>
    act(() => void page.querySelector('p')?.dispatchEvent(new MouseEvent(type, { bubbles: true })));
  point('pointerdown');
  await drawn(<Ranking order="ba" />);
  point('pointerup');
  expect(page.textContent).toBe('ab');
  // A second tap within the same moment means the same row.
  point('pointerdown');
  act(() => void vi.advanceTimersByTime(1000));
  expect(page.textContent).toBe('ab');
  point('pointercancel');
  act(() => void vi.advanceTimersByTime(100));
  expect(page.textContent).toBe('ba');
  vi.useRealTimers();
});
