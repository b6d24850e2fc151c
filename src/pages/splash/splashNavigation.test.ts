// @vitest-environment jsdom
import { expect, it, vi } from 'vitest';

const page = window as unknown as Record<string, unknown>;
const { pushState } = history;

async function inject(): Promise<void> {
  vi.resetModules();
  await import('./splashNavigation');
}
const cleanUp = () => (page.orvexSplashNavigationCleanup as () => void)();

it('installs once, and again after it was taken out without a trace', async () => {
  const before = new Set(Object.keys(page));
  await inject();
  const wrapped = history.pushState;
  expect(wrapped).not.toBe(pushState);
  expect(Object.keys(page).filter((name) => !before.has(name))).toEqual([
    '__orvexSplashNavigationInstalled',
    'orvexSplashNavigationCleanup',
  ]);
  await inject();
  expect(history.pushState).toBe(wrapped);
  cleanUp();
  expect(history.pushState).toBe(pushState);
  expect(Object.keys(page).filter((name) => !before.has(name))).toEqual([]);
  await inject();
  expect(history.pushState).not.toBe(pushState);
  cleanUp();
});

it('leaves alone what others have wrapped since, and the page’s own errors', async () => {
  await inject();
  const wrapped = history.pushState;
  expect(() => history.pushState(null, '', 'https://elsewhere.example')).toThrow('cannot update');
  const later: typeof wrapped = (...args) => wrapped.apply(history, args);
  history.pushState = later;
  cleanUp();
  expect(history.pushState).toBe(later);
  history.pushState = pushState;
});
