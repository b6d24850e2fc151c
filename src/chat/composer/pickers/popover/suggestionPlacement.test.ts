// @vitest-environment jsdom
import { expect, it, vi } from 'vitest';
import { placeSuggestions } from './suggestionPlacement';

/**
 * DOMRect wants left before top; the cases mostly vary top, so it comes first here.
 */
const boxAt = (top: number, left = 0, width = 360) => new DOMRect(left, top, width, 48);

// For a top of 100: bottom is 768 - 100 + 8 = 676 and maxHeight 100 - 2 * 8 = 84. At the right
// edge, left is 360 - 180 - 8 = 172.
it.each([
  ['less than the room above', boxAt(100), { left: 8, width: 344, bottom: 676, maxHeight: 84 }],
  ['never too tall', boxAt(400), { left: 8, width: 344, bottom: 376, maxHeight: 320 }],
  ['never below nothing', boxAt(4), { left: 8, width: 344, bottom: 772, maxHeight: 0 }],
  ['beside the right edge', boxAt(400, 200, 180), { left: 172, width: 180, bottom: 376, maxHeight: 320 }],
])('takes %s', (_name, box, placement) => {
  vi.stubGlobal('innerWidth', 360);
  vi.stubGlobal('innerHeight', 768);
  const shell = document.createElement('div');
  shell.className = 'orvex-composer-shell';
  const input = shell.appendChild(document.createElement('textarea'));
  shell.getBoundingClientRect = () => box;
  expect(placeSuggestions(input)).toEqual(placement);
});
