// @vitest-environment jsdom
import { act } from 'react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { drawn } from '~/ui/drawn';
import { ProgressBar } from './ProgressBar';
import { TextLoading } from './TextLoading';

const page = document.body;
beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(async () => {
  vi.useRealTimers();
});

const pass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));

it('rolls on to each new phrase, and shows none twice', async () => {
  const seen = () => {
    const roll = page.querySelector<HTMLElement>('.text-loading__roll')!;
    return [Array.from(roll.children, (line) => line.textContent).join(''), roll.style.transform];
  };
  await drawn(<TextLoading text="A" />);
  await drawn(<TextLoading text={['A', 'B', 'C']} />);
  await drawn(<TextLoading text="B" />);
  expect(seen()).toEqual(['ABC', 'translateY(-0px)']);
  await pass(500);
  expect(seen()).toEqual(['ABC', 'translateY(-25px)']);
  await pass(5000);
  expect(seen()).toEqual(['ABC', 'translateY(-50px)']);
});

it('fills the bar only forwards, and tells when it is full', async () => {
  const value = () => Number(page.querySelector('[role=progressbar]')!.getAttribute('aria-valuenow'));
  const onLoaded = vi.fn();
  await drawn(<ProgressBar percent={40} limit={30} autoPlay />);
  const start = value();
  expect(start).toBeGreaterThan(40);
  await drawn(<ProgressBar percent={30} limit={30} autoPlay />);
  await pass(6999);
  expect(value()).toBe(start);
  await pass(7000 * 60);
  expect(value()).toBe(80);
  await drawn(<ProgressBar percent={100} onLoaded={onLoaded} />);
  expect([value(), onLoaded.mock.calls.length]).toEqual([100, 0]);
  await pass(1000);
  expect(onLoaded).toHaveBeenCalledOnce();
});
