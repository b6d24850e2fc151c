// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { followPull } from './followPull';

document.body.innerHTML = `
  <div id="body">
    <div id="content">
      <header class="orvex-assets-chat-sheet__header"><h2>head</h2></header>
      <div class="orvex-assets-chat"><p>text</p><button>more</button><div id="wide" style="overflow-x: auto"><i>cell</i></div></div>
    </div>
  </div>`;
const find = (selector: string) => document.querySelector<HTMLElement>(selector)!;
const [body, content, list] = ['#body', '#content', '.orvex-assets-chat'].map(find);
Object.defineProperties(find('#wide'), { scrollWidth: { value: 900 }, clientWidth: { value: 300 } });
Object.defineProperty(body, 'offsetHeight', { value: 700 });

const close = vi.fn();
let end: () => void;

beforeEach(() => {
  vi.useFakeTimers({ now: 1_000_000 });
  close.mockClear();
  list.scrollTop = 0;
  body.style.removeProperty('--chat-sheet-drag-y');
  end = followPull(content, body, close);
});
afterEach(() => {
  end();
  vi.useRealTimers();
});

function touch(type: string, target: Element, x: number, y: number, fingers = 1): void {
  const event = new Event(type, { bubbles: true, cancelable: true });
  const down = Array.from({ length: fingers }, (_, identifier) => ({ identifier, clientX: x, clientY: y }));
  const touches = type === 'touchend' ? [] : down;
  target.dispatchEvent(Object.assign(event, { touches, changedTouches: down.slice(0, 1) }));
}

interface Pull {
  on?: string;
  by: number;
  sideways?: number;
  /** Of the last 20 pixels, in milliseconds; before them the finger rests. */
  lastMove?: number;
  /** Between the last move and the lift. */
  rest?: number;
}

function pull({ on = 'h2', by, sideways = 0, lastMove = 1000, rest = 0 }: Pull): void {
  const target = find(on);
  touch('touchstart', target, 100, 100);
  vi.advanceTimersByTime(1000);
  touch('touchmove', target, 100 + sideways, 100 + by - 20);
  vi.advanceTimersByTime(lastMove);
  touch('touchmove', target, 100 + sideways, 100 + by);
  vi.advanceTimersByTime(rest);
  touch('touchend', target, 100 + sideways, 100 + by);
}

it.each<[string, Pull, boolean]>([
  ['95 pixels', { by: 95 }, false],
  ['96 pixels', { by: 96 }, true],
  ['96 pixels on the text', { on: 'p', by: 96 }, true],
  ['a flick of 40 pixels', { by: 40, lastMove: 40 }, true],
  ['a slower one', { by: 40, lastMove: 41 }, false],
  ['a flick that came to rest', { by: 40, lastMove: 40, rest: 101 }, false],
  ['more sideways than down', { by: 120, sideways: 100 }, false],
  ['on a button', { on: 'button', by: 200 }, false],
  ['on a table that scrolls sideways', { on: 'i', by: 200 }, false],
])('closes by the right pull: %s', (_name, way, isClosed) => {
  pull(way);
  expect(close).toHaveBeenCalledTimes(isClosed ? 1 : 0);
  // An open sheet springs back, one that closes goes from where it is.
  const left = body.style.getPropertyValue('--chat-sheet-drag-y');
  if (!isClosed) expect(['', '0px']).toContain(left);
});

it('leaves a list that is not at its top to the reader', () => {
  list.scrollTop = 2;
  pull({ on: 'p', by: 200 });
  expect(close).not.toHaveBeenCalled();
});

it('lets go when a second finger comes', () => {
  touch('touchstart', find('h2'), 100, 100);
  touch('touchmove', find('h2'), 100, 200);
  expect(body.style.getPropertyValue('--chat-sheet-drag-y')).toBe('100px');
  touch('touchmove', find('h2'), 100, 210, 2);
  touch('touchend', find('h2'), 100, 300);
  expect([close.mock.calls.length, body.style.getPropertyValue('--chat-sheet-drag-y')]).toEqual([0, '0px']);
});

it('presses nothing with the tap that ends a pull', () => {
  const pressed = vi.fn();
  find('button').onclick = pressed;
  const click = (detail: number) =>
    find('button').dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true, detail }));
  pull({ by: 60 });
  click(1);
  expect(pressed).not.toHaveBeenCalled();
  click(1);
  expect(pressed).toHaveBeenCalledOnce();
});
