import {
  DEFAULT_SETTINGS,
  SETTING_KEYS,
  type SettingsBackend,
  type SettingsValues,
  storageKeyOf,
  takeSetting,
} from './settingsValues';

/** Absent where the document is only emulated. */
export const darkSchemeQuery = (): MediaQueryList | undefined =>
  window.matchMedia?.('(prefers-color-scheme: dark)');

function withEffectiveTheme(values: SettingsValues): SettingsValues {
  const mode = values['appearance.themeMode'];
  const systemTheme = darkSchemeQuery()?.matches ? 'dark' : 'light';
  return { ...values, 'appearance.effectiveTheme': mode === 'system' ? systemTheme : mode };
}

/** Settings of a plain browser: local storage, and memory alone once that has failed. */
export function createBrowserSettings(): SettingsBackend {
  let storageWorks = true;

  function readStored(values: SettingsValues): void {
    for (const key of SETTING_KEYS) {
      const storageKey = storageKeyOf(key);
      const stored = storageKey && localStorage.getItem(storageKey);
      if (stored) takeSetting(values, key, stored);
    }
  }

  return {
    name: 'browser',
    nativeRevision: () => 0,
    isPersistent: () => storageWorks,
    read(current) {
      if (storageWorks) {
        const values = { ...DEFAULT_SETTINGS };
        try {
          readStored(values);
          return withEffectiveTheme(values);
        } catch {
          storageWorks = false;
        }
      }
      return withEffectiveTheme(current);
    },
    write(key, value, current) {
      const storageKey = storageKeyOf(key);
      if (storageWorks && storageKey) {
        try {
          localStorage.setItem(storageKey, value);
        } catch {
          storageWorks = false;
        }
      }
      return withEffectiveTheme({ ...current, [key]: value });
    },
    capabilities: (key) => ({ read: true, write: key !== 'appearance.effectiveTheme', hot: true }),
    release: () => undefined,
  };
}
