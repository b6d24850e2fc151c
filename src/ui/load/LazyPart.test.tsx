// @vitest-environment jsdom
import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, it, vi } from 'vitest';
import { lazyComponent } from '../lazyComponent';
import { LazyPart } from './LazyPart';

vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);

it('tells that a layer didn’t come, takes it away, and opens it the next time', async () => {
  let isOffline = true;
  const Layer = lazyComponent(async () => {
    if (isOffline) throw new Error('offline');
    return () => 'layer';
  });
  const place = document.createElement('div');
  const root = createRoot(place, { onCaughtError: () => undefined });
  const onClose = vi.fn(() => show(false));
  const show = (isOpen: boolean) => root.render(<LazyPart onClose={onClose}>{isOpen && <Layer />}</LazyPart>);
  const notice = () => document.querySelector('[role=alert]');

  await act(async () => show(true));
  await vi.waitFor(() => expect(notice()).toBeTruthy());
  expect(onClose).toHaveBeenCalledOnce();
  expect(place.textContent).toBe('');
  isOffline = false;
  await act(async () => new Promise((resolve) => setTimeout(resolve)));
  await act(async () => show(true));
  expect(place.textContent).toBe('layer');
  act(() => root.unmount());
  notice()?.dispatchEvent(new Event('animationend'));
  expect(notice()).toBeNull();
});
