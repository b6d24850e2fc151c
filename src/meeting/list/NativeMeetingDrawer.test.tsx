// @vitest-environment jsdom
import { afterEach, expect, it, vi } from 'vitest';
import { initTranslations } from '~/i18n/translate';
import { drawn } from '~/ui/drawn';
import { NativeMeetingDrawer } from './NativeMeetingDrawer';

afterEach(() => {
  vi.useRealTimers();
  delete window.webkit;
});

it('sends the drawer away at each sight of it, and once more a little later', async () => {
  initTranslations('zh-CN');
  vi.useFakeTimers();
  const postMessage = vi.fn();
  window.webkit = { messageHandlers: { orvexAssistantDrawer: { postMessage } } };
  const page = await drawn(<NativeMeetingDrawer />);
  vi.advanceTimersByTime(1000);
  expect(postMessage.mock.calls).toEqual([[{ action: 'close' }], [{ action: 'close' }]]);
  for (const pause of [100, 1000]) {
    window.dispatchEvent(new Event('meeting:drawer-refresh'));
    vi.advanceTimersByTime(pause);
  }
  expect(postMessage).toHaveBeenCalledTimes(5);
  page.querySelector('button')?.click();
  vi.advanceTimersByTime(1000);
  expect(postMessage).toHaveBeenCalledTimes(6);
});
