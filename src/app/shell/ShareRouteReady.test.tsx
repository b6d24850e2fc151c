// @vitest-environment jsdom
import { MemoryRouter } from 'react-router';
import { expect, it, vi } from 'vitest';
import { drawn } from '~/ui/drawn';
import { ShareRouteReady } from './ShareRouteReady';

it('tells the host once, when its bridge is there and the page is seen', async () => {
  const isHidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(false);
  await drawn(
    <MemoryRouter>
      <ShareRouteReady>shared</ShareRouteReady>
    </MemoryRouter>,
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
