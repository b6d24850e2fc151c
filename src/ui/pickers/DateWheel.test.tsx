// @vitest-environment jsdom
import { act, useState } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, it, vi } from 'vitest';
import { DateWheel } from './DateWheel';

vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);

/** Rows are that high where nothing is laid out. */
const ROW = 36;

function Screen() {
  const [date, setDate] = useState('2028-03-01');
  return <DateWheel label="Start" value={date} textOf={(day) => day} onChange={setDate} />;
}

it('takes the day in the middle, and keeps it there while earlier and later ones come', async () => {
  const box = document.createElement('div');
  const root = createRoot(box);
  await act(async () => root.render(<Screen />));
  const wheel = box.querySelector<HTMLElement>('[role=listbox]')!;
  const turn = async (rows: number) => {
    wheel.scrollTop += rows * ROW;
    await act(async () => wheel.dispatchEvent(new Event('scroll')));
    const chosen = wheel.querySelector('[aria-selected=true]');
    const free = Number(wheel.style.getPropertyValue('--free-rows'));
    expect(wheel.children[wheel.scrollTop / ROW - free]).toBe(chosen);
    return chosen?.textContent;
  };
  expect(await turn(-1)).toBe('2028-02-29');
  expect(await turn(-13)).toBe('2028-02-16');
  expect(await turn(-10)).toBe('2028-02-06');
  expect(await turn(37)).toBe('2028-03-14');
  expect(await turn(9)).toBe('2028-03-23');
  await act(() => root.unmount());
});
