// @vitest-environment jsdom
import { afterEach, expect, it, vi } from 'vitest';
import { fitAboveKeyboard } from './fitAboveKeyboard';

/**
 * Both tests share these elements, so each has to undo its own listeners.
 */
const dialog = document.body.appendChild(document.createElement('div'));
const body = dialog.appendChild(document.createElement('div'));
const isOpen = () => dialog.classList.contains('orvex-link-activation--keyboard-open');

afterEach(() => {
  vi.unstubAllGlobals();
  delete window.onKeyBoardHeightChange;
});

/**
 * With 3 device pixels to a pixel, 900 told by the host are 300 here, which leaves 800 - 300 =
 * 500.
 */
function stubView(height: number, visible = height) {
  vi.stubGlobal('innerHeight', height);
  vi.stubGlobal('devicePixelRatio', 3);
  vi.stubGlobal('visualViewport', Object.assign(new EventTarget(), { height: visible, offsetTop: 0 }));
}

// A bar takes 800 - 700 = 100, less than the 120 that make a keyboard; 800 - 520 = 280 is enough
// for one. `NaN` counts as no keyboard.
it.each([
  ['nothing', 800, 0, 800, false],
  ['a keyboard of which the host tells', 800, 900, 500, true],
  ['a keyboard of which the browser tells', 520, 0, 520, true],
  ['a bar of the browser', 700, 0, 700, false],
  ['what the host tells wrongly', 800, Number.NaN, 800, false],
])('leaves free what is covered by %s', (_name, visible, keyboard, height, opens) => {
  stubView(800, visible);
  const undo = fitAboveKeyboard(dialog, body);
  window.onKeyBoardHeightChange?.({ height: keyboard });
  expect([dialog.style.maxHeight, isOpen()]).toEqual([`${height}px`, opens]);
  undo();
});

it('passes on what the host tells, and lets whoever listened before do so again', () => {
  stubView(800);
  const earlier = vi.fn();
  // Set before the call, since `fitAboveKeyboard` remembers whoever listens at that moment.
  window.onKeyBoardHeightChange = earlier;
  const undo = fitAboveKeyboard(dialog, body);
  window.onKeyBoardHeightChange({ height: 900 });
  expect(earlier).toHaveBeenCalledWith({ height: 900 });
  undo();
  expect(window.onKeyBoardHeightChange).toBe(earlier);
});
