// @vitest-environment jsdom
import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { MemoryRouter } from 'react-router';
import { expect, it, vi } from 'vitest';
import { ShareRouteReady } from './ShareRouteReady';

vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);

it('tells the host once, when its bridge is there and the page is seen', async () => {
  const isHidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(false);
  await act(async () =>
    createRoot(document.createElement('div')).render(
      <MemoryRouter>
        <ShareRouteReady>shared</ShareRouteReady>
      </MemoryRouter>,
    ),
  );
  const orvexShareRouteReady = vi.fn(() => true);
  window.__orvexManagedDocument = {
    getOrvexPageProtocol: () => 'harmony-json-v1',
    hasEntryBridge: () => true,
    orvexShareRouteReady,
  };
  isHidden.mockReturnValue(true);
  window.dispatchEvent(new Event('orvexManagedDocumentReady'));
  expect(orvexShareRouteReady).not.toHaveBeenCalled();
  isHidden.mockReturnValue(false);
  document.dispatchEvent(new Event('visibilitychange'));
  window.dispatchEvent(new Event('focus'));
  expect(orvexShareRouteReady).toHaveBeenCalledExactlyOnceWith(window.location.href);
});
