// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';

/**
 * Imported afresh for each test, because the module keeps its pending load in a variable that
 * would carry over.
 */
let runtime: typeof import('./halvoRuntime');
const script = () => document.querySelector<HTMLScriptElement>('script[data-orvex-runtime="halvo"]');
/**
 * Replaces the whole head, so a script from an earlier load goes as well.
 */
const namePage = (address: string) => {
  document.head.innerHTML = `<meta name="orvex-halvo-runtime" content="${address}" data-assets-scope="s">`;
};

beforeEach(async () => {
  vi.useFakeTimers();
  vi.resetModules();
  runtime = await import('./halvoRuntime');
});
afterEach(() => {
  vi.useRealTimers();
  document.head.innerHTML = '';
  // `isLoaded` looks at this global; left behind, it would make later loads answer true without
  // adding a script.
  delete window.HalvoWebDataClient;
});

it('loads once for all who ask, and not at all where the page names nothing', async () => {
  expect(await runtime.loadHalvoRuntime()).toBe(false);
  namePage('/static/halvo.js');
  const loads = [runtime.loadHalvoRuntime(), runtime.withHalvoRuntime(() => 'screen')];
  // The script is there without waiting, as async functions run at once up to their first `await`.
  expect(document.querySelectorAll('script')).toHaveLength(1);
  expect(script()?.dataset.assetsScope).toBe('s');
  // Must be set before `onload` fires, which checks for it and otherwise fails the load.
  Object.assign(window, { HalvoWebDataClient: { WebDataClient: {} } });
  script()?.onload?.(new Event('load'));
  expect(await Promise.all(loads)).toEqual([true, 'screen']);
});

it.each<[string, string, () => void]>([
  ['Halvo runtime must use application origin', 'https://elsewhere.example/halvo.js', () => undefined],
  ['Halvo runtime exports unavailable', '/halvo.js', () => script()?.onload?.(new Event('load'))],
  ['Halvo runtime load failed', '/halvo.js', () => script()?.onerror?.(new Event('error'))],
  ['Halvo runtime load timed out', '/halvo.js', () => vi.advanceTimersByTime(15_000)],
])('%s', async (message, address, happen) => {
  namePage(address);
  // Attached before the failure happens, so that the rejection has a handler.
  const failure = expect(runtime.loadHalvoRuntime()).rejects.toThrow(message);
  happen();
  await failure;
  expect(script()).toBeNull();
  // The failed load was forgotten, so this starts a second one. It fails the same way, and the
  // screen is loaded all the same.
  const screen = runtime.withHalvoRuntime(() => 'screen');
  happen();
  expect(await screen).toBe('screen');
});

// Query and trailing slashes are cut off first; `#/assetsx` shows that only whole path segments
// match.
it.each([
  ['#/assets/', true],
  ['#/assets?tab=1', true],
  ['#/assets/stock/600519.SH', true],
  ['#/stockHome', true],
  ['#/assetsx', false],
  ['#/zoltGPT', false],
])('%s preloads: %s', (hash, preloads) => {
  namePage('/halvo.js');
  runtime.preloadHalvoRuntimeForRoute(hash);
  expect(script() !== null).toBe(preloads);
});
