// @vitest-environment jsdom
import { afterEach, expect, it, vi } from 'vitest';
import {
  APP_LANGUAGE_CHANGE_EVENT,
  getAppLanguage,
  saveAppLanguage,
  startLanguageAnnouncer,
} from './appLanguage';

afterEach(() => {
  localStorage.clear();
  window.history.replaceState(null, '', '/');
});

it.each([
  ['/?lang=en#/zoltGPT/true', 'en-US'],
  ['/?lan=EN_gb', 'en-US'],
  ['/?lang=english', 'zh-CN'],
  ['/?lang=zh#/stockHome?lang=en', 'zh-CN'],
  ['/#/stockHome?tab=1&lang=ens', 'en-US'],
  ['/?language=zh', 'en-US'],
  ['/?lang=%E0', 'en-US'],
])('%s gives %s over the setting "en-US"', (address, language) => {
  localStorage.setItem('appLanguage', 'en');
  window.history.replaceState(null, '', address);
  expect(getAppLanguage()).toBe(language);
});

it('announces a saved language once, after the saving code has run', async () => {
  const heard = vi.fn();
  const stop = startLanguageAnnouncer();
  window.addEventListener(APP_LANGUAGE_CHANGE_EVENT, heard);
  expect(saveAppLanguage('en')).toBe('en-US');
  expect(heard).not.toHaveBeenCalled();
  await Promise.resolve();
  expect(heard).toHaveBeenCalledOnce();
  stop();
  window.removeEventListener(APP_LANGUAGE_CHANGE_EVENT, heard);
});
