// @vitest-environment jsdom
import { act, useRef } from 'react';
import { expect, it, vi } from 'vitest';
import { drawn } from '~/ui/drawn';
import { usePullDown } from './usePullDown';

const refresh = vi.fn<() => Promise<boolean>>();

function List() {
  const container = useRef<HTMLDivElement>(null);
  return <div ref={container}>{usePullDown(container, refresh)}</div>;
}

it('refreshes once, however often the list is drawn down meanwhile', async () => {
  let arrive = (_hasNews: boolean) => {};
  refresh.mockReturnValue(new Promise<boolean>((resolve) => (arrive = resolve)));
  const list = (await drawn(<List />)).firstElementChild!;
  const touch = (type: string, clientY: number) =>
    act(async () => list.dispatchEvent(Object.assign(new Event(type), { touches: [{ clientY }] })));
  const pull = async () => {
    await touch('touchstart', 100);
    await touch('touchmove', 200);
    await touch('touchend', 200);
  };
  await pull();
  await pull();
  expect([refresh.mock.calls.length, list.textContent]).toEqual([1, 'refreshing']);
  await act(async () => arrive(false));
  expect(list.textContent).toBe('idle');
  await pull();
  expect(refresh).toHaveBeenCalledTimes(2);
});
