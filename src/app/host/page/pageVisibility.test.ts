// @vitest-environment jsdom
import { beforeEach, expect, it, vi } from 'vitest';

const changed = vi.fn();
const shown = vi.fn();
window.addEventListener('orvex:page-visible', () => shown());

/** The state belongs to the page: each case starts a new one. */
async function start() {
  vi.resetModules();
  const visibility = await import('./pageVisibility');
  visibility.startPageVisibility();
  visibility.subscribePageVisibility(changed);
  return visibility;
}

beforeEach(() => {
  delete window.onTabVisible;
  delete window.__orvexManagedDocument;
  vi.clearAllMocks();
});

it('goes by the manual flag until the host reports', async () => {
  const earlier = vi.fn();
  window.onTabVisible = earlier;
  const { isPageVisible, setManualVisible } = await start();
  setManualVisible(false);
  expect(isPageVisible()).toBe(false);
  window.onTabVisible?.('yes');
  expect(isPageVisible()).toBe(false);
  window.onTabVisible?.('1');
  expect(isPageVisible()).toBe(true);
  window.onTabVisible?.(true);
  window.onTabVisible?.('0');
  expect(isPageVisible()).toBe(false);
  expect(earlier.mock.calls).toEqual([['1'], [true], ['0']]);
  expect([changed.mock.calls.length, shown.mock.calls.length]).toEqual([3, 1]);
});

it('asks the managed document, also when it is ready only later', async () => {
  const { isPageVisible } = await start();
  let container = false;
  window.__orvexManagedDocument = {
    getOrvexVisibilityProtocol: () => 'harmony-visibility-v1',
    getOrvexContainerVisible: () => container,
  };
  window.dispatchEvent(new Event('orvexManagedDocumentReady'));
  expect(isPageVisible()).toBe(false);
  container = true;
  window.dispatchEvent(new Event('orvexManagedDocumentReady'));
  expect(isPageVisible()).toBe(true);
});
