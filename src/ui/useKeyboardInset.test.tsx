// @vitest-environment jsdom
import { act } from 'react';
import { afterEach, expect, it, vi } from 'vitest';
import { drawn } from './drawn';
import { useKeyboardInset } from './useKeyboardInset';

afterEach(() => drawn(null));

it.each([
  [80, { bottom: 0, paddingBottom: undefined }],
  [300, { bottom: 300, paddingBottom: '16px' }],
])('makes room for a keyboard that covers %i pixels', async (covered, room) => {
  const view = Object.assign(new EventTarget(), { height: window.innerHeight, offsetTop: 0 });
  vi.stubGlobal('visualViewport', view);
  const seen: object[] = [];
  const Sheet = () => {
    seen.push(useKeyboardInset(true, true));
    return null;
  };
  await drawn(<Sheet />);
  view.height -= covered;
  await act(async () => view.dispatchEvent(new Event('resize')));
  expect(seen[0]).toEqual({});
  expect(seen.at(-1)).toEqual({
    ...room,
    maxHeight: `max(0px, calc(${768 - covered}px - max(48px, env(safe-area-inset-top, 0px)) - 16px))`,
  });
});
