// @vitest-environment jsdom
import { act, useRef } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, it, vi } from 'vitest';
import { usePullDown } from './usePullDown';

vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);

const refresh = vi.fn<() => Promise<boolean>>();

function List() {
  const container = useRef<HTMLDivElement>(null);
  return <div ref={container}>{usePullDown(container, refresh)}</div>;
}

it('refreshes once, however often the list is drawn down meanwhile', async () => {
  let arrive = (_hasNews: boolean) => {};
  refresh.mockReturnValue(new Promise<boolean>((resolve) => (arrive = resolve)));
  const page = document.body.appendChild(document.createElement('div'));
  await act(async () => createRoot(page).render(<List />));
  const list = page.firstElementChild!;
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
