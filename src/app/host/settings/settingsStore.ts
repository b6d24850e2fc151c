/*
 * Holds the current settings, reads and writes them through a backend, and tells subscribers and
 * the window what has changed. Refreshing and writing both yield a full set of values, which goes
 * through commit, where the held values are replaced and the revision grows. getSync reads the
 * backend without committing, so it may answer something newer than a snapshot holds. Listening to
 * the host and the window begins with initializeSync, which the first accepted write calls if need
 * be, and lasts until destroy.
 */
import { newStamp } from '~/app/base/records/newStamp';
import { createBrowserSettings, darkSchemeQuery } from './browserSettings';
import { createNativeSettings, offersHarmonySettings } from './nativeSettings';
import { registerForHostChanges } from './settingsCallbacks';
import {
  acceptSetting,
  assertSettingKey,
  DEFAULT_SETTINGS,
  SETTING_KEYS,
  type SettingCapabilities,
  type SettingKey,
  type SettingsBackend,
  type SettingsValues,
  storageKeyOf,
} from './settingsValues';

export interface SettingsSnapshot {
  backend: SettingsBackend['name'];
  /** Counts the changes since the page was loaded. */
  revision: number;
  /** What the host's settings protocol last named. */
  nativeRevision: number;
  /** False once local storage has refused: values then last as long as the page. */
  persistent: boolean;
  values: SettingsValues;
}

export interface SettingsChange extends SettingsSnapshot {
  keys: SettingKey[];
}

type SettingsListener = (change: SettingsChange) => void;

function chooseBackend(): SettingsBackend {
  const isHarmony = offersHarmonySettings();
  // The user agent is enough by itself, so a host whose object has not been added yet still gets
  // the native backend.
  const isNative = isHarmony || window.zlobject !== undefined || /zstock/i.test(navigator.userAgent);
  return isNative ? createNativeSettings(isHarmony) : createBrowserSettings();
}

export function createSettingsStore() {
  const registrationId = `settings_${newStamp('_')}`;
  const listeners = new Set<SettingsListener>();
  let chosenBackend: SettingsBackend | undefined;
  let current: SettingsValues = { ...DEFAULT_SETTINGS };
  let revision = 0;
  // Doubles as the sign that the store is listening; undefined before initializeSync and after
  // destroy.
  let unregister: (() => void) | undefined;

  // Chosen on first need: the host may add its object after the scripts have started.
  const backend = () => (chosenBackend ??= chooseBackend());
  /** The host gets the id only from a store that listens to its callbacks. */
  const readAll = () => backend().read(current, unregister ? registrationId : '');

  const snapshot = (): SettingsSnapshot => ({
    backend: backend().name,
    revision,
    nativeRevision: backend().nativeRevision(),
    persistent: backend().isPersistent(),
    values: { ...current },
  });

  function commit(values: SettingsValues): SettingsSnapshot {
    const keys = SETTING_KEYS.filter((key) => values[key] !== current[key]);
    // Replaced before anyone is told, so that a listener that asks for a snapshot finds the new
    // values.
    current = values;
    if (keys.length === 0) return snapshot();
    revision += 1;
    const change: SettingsChange = { keys, ...snapshot() };
    // A subscriber that throws is only logged, so the others and the window event still get the
    // change.
    for (const listener of listeners) {
      try {
        listener(change);
      } catch (error) {
        console.warn('[settings] subscriber failed', error);
      }
    }
    window.dispatchEvent(new CustomEvent('orvex:settings-changed', { detail: change }));
    return snapshot();
  }

  const refresh = (): SettingsSnapshot => commit(readAll());

  function refreshQuietly(): void {
    try {
      refresh();
    } catch {
      // The values held so far stay; whoever asks next reads again.
    }
  }

  function initializeSync(): SettingsSnapshot {
    // Registering comes before reading, since readAll passes the id only once unregister is set.
    // Further calls keep the one registration and just refresh.
    unregister ??= listenForChanges();
    return refresh();
  }

  function listenForChanges(): () => void {
    const onStorage = ({ key }: StorageEvent) => {
      // The key is null after localStorage.clear(), which concerns all settings.
      const isOurs = !key || SETTING_KEYS.some((setting) => storageKeyOf(setting) === key);
      if (backend().name === 'browser' && isOurs) refreshQuietly();
    };
    const onVisibility = () => {
      if (document.visibilityState === 'visible') refreshQuietly();
    };
    const onPageHide = ({ persisted }: PageTransitionEvent) => {
      // A persisted page goes into the back/forward cache and may return, when pageshow refreshes
      // it, so it keeps its listeners.
      if (!persisted) destroy();
    };
    const refreshingEvents = ['focus', 'pageshow', 'orvex:settings-invalidate', 'orvexManagedDocumentReady'];
    const darkScheme = darkSchemeQuery();
    const leaveHost = registerForHostChanges(registrationId, refreshQuietly);
    window.addEventListener('storage', onStorage);
    window.addEventListener('pagehide', onPageHide);
    document.addEventListener('visibilitychange', onVisibility);
    darkScheme?.addEventListener('change', refreshQuietly);
    for (const name of refreshingEvents) window.addEventListener(name, refreshQuietly);
    return () => {
      leaveHost();
      window.removeEventListener('storage', onStorage);
      window.removeEventListener('pagehide', onPageHide);
      document.removeEventListener('visibilitychange', onVisibility);
      darkScheme?.removeEventListener('change', refreshQuietly);
      for (const name of refreshingEvents) window.removeEventListener(name, refreshQuietly);
    };
  }

  function destroy(): void {
    if (!unregister) return;
    backend().release(registrationId);
    unregister();
    unregister = undefined;
    listeners.clear();
  }

  /** Always the backend's present value; the one held here answers only when that can't be read. */
  function getSync<K extends SettingKey>(key: K): SettingsValues[K] {
    // Stands outside the try, so an unknown key throws, while a failed read is answered with the
    // held value.
    assertSettingKey(key);
    try {
      return readAll()[key];
    } catch {
      return current[key];
    }
  }

  function setSync<K extends SettingKey>(key: K, value: unknown): SettingsValues[K] {
    assertSettingKey(key);
    const accepted = acceptSetting(key, value);
    // The write needs the present values and a registered id. If this first read throws, nothing
    // is written.
    if (!unregister) initializeSync();
    if (!backend().capabilities(key).write) throw new Error(`Setting is read-only: ${key}`);
    // When the write throws, commit is not reached and the held values stay. Otherwise the caller
    // gets what the backend reports, not simply what was asked for.
    commit(backend().write(key, accepted, current, registrationId));
    return current[key];
  }

  return {
    initialize: async () => initializeSync(),
    initializeSync,
    async get<K extends SettingKey>(key: K): Promise<SettingsValues[K]> {
      // A failed read rejects the promise here, although getSync alone would fall back to the held
      // value.
      initializeSync();
      return getSync(key);
    },
    getSync,
    set: async <K extends SettingKey>(key: K, value: unknown): Promise<SettingsValues[K]> =>
      setSync(key, value),
    setSync,
    refresh,
    capabilities(key: SettingKey): SettingCapabilities {
      assertSettingKey(key);
      return backend().capabilities(key);
    },
    snapshot,
    subscribe(listener: SettingsListener): () => void {
      listeners.add(listener);
      return () => {
        listeners.delete(listener);
      };
    },
    destroy,
  };
}
