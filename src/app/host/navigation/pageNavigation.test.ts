// @vitest-environment jsdom
import { afterEach, expect, it, vi } from 'vitest';
import { closeIndependentPage, isIndependentPage, nativeGoBack } from './pageNavigation';

const globals = [
  'zlobject',
  'dsBridge',
  'webkit',
  '__orvexManagedDocument',
  '__orvexPageBackOverride',
  '__orvexIndependentHistoryInstalled',
] as const;

afterEach(() => {
  for (const name of globals) delete window[name];
  vi.restoreAllMocks();
});

const yes = () => true;
const harmony = { hasPageBridge: yes, getOrvexPageProtocol: () => 'harmony-json-v1' };
const android = { getOrvexPageProtocol: () => 'android-json-v1' };

it.each<[string, Partial<Window>, boolean, boolean]>([
  ['nobody', {}, false, false],
  ['the page history', { __orvexIndependentHistoryInstalled: true }, false, true],
  [
    'HarmonyOS',
    { __orvexManagedDocument: { ...harmony, closeOrvexPage: yes, isOrvexIndependentPage: yes } },
    true,
    true,
  ],
  [
    'HarmonyOS that says 1',
    { __orvexManagedDocument: { ...harmony, closeOrvexPage: () => 1 } },
    false,
    false,
  ],
  ['Android', { zlobject: { ...android, closeOrvexPage: yes, isOrvexIndependentPage: yes } }, true, true],
  ['the older bridge', { dsBridge: { call: () => undefined } }, true, false],
])('%s closes an independent page', (_name, host, closes, isIndependent) => {
  Object.assign(window, host);
  expect(closeIndependentPage()).toBe(closes);
  expect(isIndependentPage()).toBe(isIndependent);
});

it('tries nothing else when Android says that the page is not independent', () => {
  const call = vi.fn();
  Object.assign(window, {
    dsBridge: { call },
    zlobject: { ...android, isOrvexIndependentPage: () => false },
  });
  expect(closeIndependentPage()).toBe(false);
  expect(call).not.toHaveBeenCalled();
});

it('goes back by the first road there is', () => {
  const roads: string[] = [];
  const take = (road: string) => () => void roads.push(road);
  vi.spyOn(window.history, 'back').mockImplementation(take('history'));
  expect(nativeGoBack()).toBe(false);
  window.dsBridge = { call: take('dsBridge') };
  nativeGoBack();
  window.zlobject = { popvc: take('popvc') };
  nativeGoBack();
  window.webkit = { messageHandlers: { orvexAssistantBack: { postMessage: take('webkit') } } };
  nativeGoBack();
  window.__orvexPageBackOverride = true;
  expect(nativeGoBack()).toBe(true);
  expect(roads).toEqual(['dsBridge', 'popvc', 'webkit', 'history']);
});
