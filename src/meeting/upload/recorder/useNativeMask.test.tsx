// @vitest-environment jsdom
import { afterEach, expect, it, vi } from 'vitest';
import { drawn } from '~/ui/drawn';
import { useNativeMask } from './useNativeMask';

afterEach(() => {
  delete window.zlobject;
  delete window.closeMaskByNative;
});

it.each([
  ['stays when the sheet refuses to close', false, ['1', '0']],
  ['is the phone’s to take away', true, ['1']],
])('%s', async (_name, closes, shown) => {
  const before = vi.fn();
  const showMask = vi.fn();
  window.zlobject = { showMask };
  window.closeMaskByNative = before;
  function Sheet() {
    useNativeMask(() => closes);
    return null;
  }
  await drawn(<Sheet />);
  expect(window.closeMaskByNative()).toBe(closes);
  await drawn(null);
  expect(showMask.mock.calls.flat()).toEqual(shown);
  expect(window.closeMaskByNative).toBe(before);
});
