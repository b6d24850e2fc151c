// @vitest-environment jsdom
import { afterEach, describe, expect, it, vi } from 'vitest';
import type { ZlObject } from '../zlobject';
import { createSettingsStore } from './settingsStore';

/**
 * Shared by the tests so that afterEach can destroy it. Each test goes through create, which puts
 * its own store here.
 */
let store: ReturnType<typeof createSettingsStore>;
const create = (host?: ZlObject) => {
  // The host object has to stand on window before the store's first read, because the backend is
  // chosen then and kept.
  if (host) window.zlobject = host;
  return (store = createSettingsStore());
};

afterEach(() => {
  // Comes first, while the host objects are still on window. Listeners left behind would answer
  // the events of the next test.
  store.destroy();
  delete window.zlobject;
  delete window.__orvexManagedDocument;
  localStorage.clear();
  // Also takes back the setItem that throws, without which later tests could not fill local
  // storage.
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

describe('in a browser', () => {
  it('reads what is stored, normalised, and defaults for the rest', () => {
    localStorage.setItem('appLanguage', 'en');
    // The rule for this setting accepts '0' and '1' only, so '7' is passed over and the default
    // '0' stays.
    localStorage.setItem('orvex.upDownColor', '7');
    create();
    expect(store.getSync('i18n.locale')).toBe('en-US');
    expect(store.getSync('appearance.upDownColor')).toBe('0');
    // getSync reads the backend without committing, so the values found in storage don't count as
    // a change.
    expect(store.snapshot().revision).toBe(0);
  });

  it('refuses unknown keys, wrong values and the derived theme', () => {
    create();
    expect(() => store.getSync('nope' as 'i18n.locale')).toThrow('Unknown setting: nope');
    expect(() => store.setSync('orvex.defaultConversationMode', '5')).toThrow(
      'Invalid setting: orvex.defaultConversationMode',
    );
    // 'dark' is an acceptable value for this key. The refusal comes from the backend's
    // capabilities, which are asked after the value has been checked.
    expect(() => store.setSync('appearance.effectiveTheme', 'dark')).toThrow(
      'Setting is read-only: appearance.effectiveTheme',
    );
    expect(store.setSync('orvex.defaultConversationMode', 12)).toBe('12');
  });

  it('tells of real changes only, even past a subscriber that fails', () => {
    vi.spyOn(console, 'warn').mockImplementation(() => undefined);
    const onWindow = vi.fn();
    window.addEventListener('orvex:settings-changed', onWindow);
    // Empty storage gives the defaults, so this first commit finds no difference and announces
    // nothing. That is why one event and revision 1 are expected below.
    create().initializeSync();
    store.subscribe(() => {
      throw new Error('subscriber');
    });
    store.setSync('appearance.themeMode', 'dark');
    // The same value again leaves no changed keys, and commit returns before it counts or calls
    // anyone.
    store.setSync('appearance.themeMode', 'dark');
    expect(onWindow).toHaveBeenCalledOnce();
    // One write changes two keys, because the effective theme follows the mode. They come in the
    // order of SETTING_KEYS.
    expect(onWindow.mock.calls[0][0].detail).toMatchObject({
      keys: ['appearance.themeMode', 'appearance.effectiveTheme'],
      revision: 1,
      backend: 'browser',
    });
    window.removeEventListener('orvex:settings-changed', onWindow);
  });

  it('follows the phone’s dark scheme and other pages', () => {
    const scheme = { matches: true, addEventListener: vi.fn(), removeEventListener: vi.fn() };
    vi.stubGlobal('matchMedia', () => scheme);
    // The step from the default light theme to dark is committed here, before anyone subscribes,
    // and so is missing from the list of changes.
    create().initializeSync();
    const changed: string[][] = [];
    store.subscribe(({ keys }) => changed.push(keys));
    expect(store.getSync('appearance.effectiveTheme')).toBe('dark');
    scheme.matches = false;
    // Calls the handler that the store gave to its first addEventListener on the query, as the
    // browser would after the phone's scheme has changed.
    scheme.addEventListener.mock.calls[0][1]();
    // A page's own setItem fires no storage event in that page, so the events are dispatched by
    // hand. 'another' belongs to no setting and is ignored.
    localStorage.setItem('appLanguage', 'en-US');
    window.dispatchEvent(new StorageEvent('storage', { key: 'another' }));
    window.dispatchEvent(new StorageEvent('storage', { key: 'appLanguage' }));
    expect(changed).toEqual([['appearance.effectiveTheme'], ['i18n.locale']]);
  });

  it('keeps values in memory when storage refuses', () => {
    // The spy sits on the prototype because assigning setItem to localStorage itself would store
    // an item of that name.
    vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
      throw new Error('quota');
    });
    create();
    expect(store.setSync('i18n.locale', 'en')).toBe('en-US');
    expect(store.getSync('i18n.locale')).toBe('en-US');
    expect(store.snapshot().persistent).toBe(false);
  });
});

describe('with the settings protocol', () => {
  /** Keeps settings as the host does; `accepts` says whether a write takes hold. */
  function protocolHost(accepts = true) {
    // The colour is a number here, as some hosts send it, and comes out as '1'. It has no entry in
    // the capabilities below, which makes it read-only.
    const values: Record<string, unknown> = { 'i18n.locale': 'zh-CN', 'appearance.upDownColor': 1 };
    const all = { read: true, write: true, hot: true };
    const host = {
      getOrvexSettings: vi.fn((_id: string) =>
        JSON.stringify({ ok: true, revision: 4, values, capabilities: { 'i18n.locale': all } }),
      ),
      setOrvexSetting: (key: string, value: string) => {
        // Without this the host still answers ok, so only reading back can tell that the value was
        // not kept.
        if (accepts) values[key] = value;
        return '{"ok":true}';
      },
    };
    return { host, values };
  }

  it('reads, writes, reads back, and follows the host', () => {
    const { host, values } = protocolHost();
    create(host);
    expect(store.setSync('i18n.locale', 'en')).toBe('en-US');
    // Initialising changes the colour from the default '0' to '1', which is revision 1; the locale
    // is the default already. Writing the locale makes it 2, while 4 is the host's own count.
    expect(store.snapshot()).toMatchObject({ backend: 'native', nativeRevision: 4, revision: 2 });
    expect(() => store.setSync('appearance.upDownColor', '0')).toThrow('read-only');

    const id = host.getOrvexSettings.mock.lastCall?.[0];
    expect(id).toMatch(/^settings_\d+_/);
    values['appearance.upDownColor'] = '0';
    // The colour has changed in the host by now, but a call with a foreign id makes the store read
    // nothing.
    window.onOrvexSettingsChanged?.('another page');
    expect(store.snapshot().revision).toBe(2);
    window.onOrvexSettingsChanged?.(id);
    expect(store.snapshot().values['appearance.upDownColor']).toBe('0');
  });

  it('reports a write that the host did not keep', () => {
    create(protocolHost(false).host);
    expect(() => store.setSync('i18n.locale', 'en')).toThrow('Native settings write not confirmed');
    expect(store.getSync('i18n.locale')).toBe('zh-CN');
  });

  it('uses the managed document of HarmonyOS and signs off there', () => {
    const releaseOrvexSettings = vi.fn();
    const { host } = protocolHost();
    window.__orvexManagedDocument = {
      ...host,
      getOrvexSettingsProtocol: () => 'harmony-json-v1',
      releaseOrvexSettings,
    };
    // The empty host object offers no settings, so the '1' below can only come from the managed
    // document.
    create({}).initializeSync();
    expect(store.getSync('appearance.upDownColor')).toBe('1');
    store.destroy();
    // The very first read carries the id already, because initializeSync registers before it
    // refreshes.
    expect(releaseOrvexSettings).toHaveBeenCalledWith(host.getOrvexSettings.mock.calls[0][0]);
  });
});

describe('on an older host', () => {
  it('asks its single members and writes through them', () => {
    const stored = new Map([['ZoltSearch.MoblieWeb defaultConversationMode', '12']]);
    let language = '';
    create({
      // The member exists but declines the protocol, and the values come from the single members
      // instead.
      getOrvexSettings: () => '{"unsupported":true}',
      getAppLanguage: () => language,
      localLanguage: () => 'ens',
      setAppLanguage: (value) => void (language = value),
      getData: (namespace, key) => stored.get(`${namespace} ${key}`) ?? '',
      saveData: (namespace, key, value) => void stored.set(`${namespace} ${key}`, value),
      getskin: () => 'black',
    });
    // No member here tells the theme mode or the colour, so both keep their defaults, while the
    // skin 'black' gives the dark effective theme.
    expect(store.initializeSync().values).toEqual({
      'i18n.locale': 'en-US',
      'orvex.defaultConversationMode': '12',
      'appearance.themeMode': 'system',
      'appearance.effectiveTheme': 'dark',
      'appearance.upDownColor': '0',
    });
    expect(store.setSync('i18n.locale', 'zh')).toBe('zh-CN');
    expect(store.setSync('orvex.defaultConversationMode', '2')).toBe('2');
    expect(store.capabilities('i18n.locale')).toEqual({ read: true, write: true, hot: false });
    expect(store.capabilities('appearance.themeMode')).toEqual({ read: false, write: false, hot: false });
  });

  it('notices when the host keeps its language', () => {
    // The host takes the call but stays with 'zh-CN', which the store has to report as a failed
    // write.
    create({ getAppLanguage: () => 'zh-CN', setAppLanguage: () => 'zh-CN' });
    expect(() => store.setSync('i18n.locale', 'en-US')).toThrow('Native language write failed');
  });
});

it('hands the window callbacks back to whoever had them', () => {
  const earlier = vi.fn();
  window.onOrvexSettingsInvalidated = earlier;
  create({ getAppLanguage: () => 'en' }).initializeSync();
  window.onOrvexSettingsInvalidated?.('why');
  // The store has put its own callback in front, and that one passes the call on.
  expect(earlier).toHaveBeenCalledWith('why');
  store.destroy();
  expect(window.onOrvexSettingsInvalidated).toBe(earlier);
  // afterEach doesn't clear this callback, so it would reach into other tests.
  delete window.onOrvexSettingsInvalidated;
});
