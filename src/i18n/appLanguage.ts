import { getHostAdapter } from '~/app/host/hostBridge';
import { type AppLanguage, normalizeLanguage } from './normalizeLanguage';

/** Raised on the window when the running page is to switch its language; `detail.locale` may name it. */
export const APP_LANGUAGE_CHANGE_EVENT = 'app-language-change';

/** A query anywhere in the address counts, the one inside the hash route too; the first one wins. */
const ADDRESS_LANGUAGE = /[?&]lang?=([^&#]+)/;

function languageOfAddress(): AppLanguage | null {
  const value = ADDRESS_LANGUAGE.exec(window.location.href)?.[1];
  if (!value) return null;
  try {
    return normalizeLanguage(decodeURIComponent(value));
  } catch {
    return null;
  }
}

/** Asks the host each time: once for a request, never for a row. What is shown goes by `shownLanguage`. */
export function getAppLanguage(): AppLanguage {
  return languageOfAddress() ?? normalizeLanguage(getHostAdapter().settings.getSync('i18n.locale'));
}

/** Stores the choice and returns what the settings hold afterwards; throws when they refuse it. */
export function saveAppLanguage(language: string): AppLanguage {
  return normalizeLanguage(getHostAdapter().settings.setSync('i18n.locale', language));
}

/**
 * Announces a language that the settings report as changed. The event names no language, so that listeners ask
 * `getAppLanguage` and an address that fixes the language keeps it. A microtask later, because the one who
 * saves first wants to say so in the old language.
 */
export function startLanguageAnnouncer(): () => void {
  return getHostAdapter().settings.subscribe(({ keys }) => {
    if (!keys.includes('i18n.locale')) return;
    queueMicrotask(() => window.dispatchEvent(new CustomEvent(APP_LANGUAGE_CHANGE_EVENT)));
  });
}
