// @vitest-environment jsdom
import { act } from 'react';
import { Provider } from 'react-redux';
import { expect, it, vi } from 'vitest';
import { drawn } from '~/ui/drawn';
import { appStore } from '~/chat/engine/store/store';
import { AppVisibility } from './AppVisibility';

it.each([
  ['HUAWEI', 'Android', true],
  ['Xiaomi', 'Android', false],
])('on %s phones a window without focus counts as hidden: %s %s', async (manufacturer, os, hides) => {
  window.zlobject = { getDeviceInfo: () => JSON.stringify({ manufacturer, os }) };
  const hasFocus = vi.spyOn(document, 'hasFocus').mockReturnValue(true);
  await drawn(
    <Provider store={appStore}>
      <AppVisibility />
    </Provider>,
  );
  const hidden = () => [window.orvexChatHidden, appStore.getState().app.isHidden];
  const turn = (event: 'focus' | 'blur') => {
    hasFocus.mockReturnValue(event === 'focus');
    return act(async () => void window.dispatchEvent(new Event(event)));
  };
  expect(hidden()).toEqual([false, false]);
  await turn('blur');
  expect(hidden()).toEqual([hides, hides]);
  await turn('focus');
  expect(hidden()).toEqual([false, false]);
});
