import {
  acceptSetting,
  assertSettingKey,
  type SettingCapabilities,
  type SettingKey,
  type SettingsBackend,
  type SettingsValues,
  storageKeyOf,
  takeSetting,
} from './settingsValues';
import { askHost, askManagedDocument, hasHostMember } from '../zlobject';

interface SettingsReply {
  ok?: boolean;
  unsupported?: boolean;
  values?: Record<string, unknown>;
  revision?: number;
  capabilities?: Record<string, SettingCapabilities>;
}

const STORAGE_NAMESPACE = 'ZoltSearch.MobileWeb';
/** Older hosts wrote under the misspelt name. */
const READ_NAMESPACES = [STORAGE_NAMESPACE, 'ZoltSearch.MoblieWeb'];

const NO_CAPABILITIES: SettingCapabilities = { read: false, write: false, hot: false };

const parseReply = (reply: unknown): SettingsReply => {
  const parsed: SettingsReply | null = JSON.parse(String(reply));
  return parsed ?? {};
};

const isSet = (value: unknown): boolean => value !== undefined && value !== null && value !== '';

export const offersHarmonySettings = (): boolean =>
  askManagedDocument('getOrvexSettingsProtocol') === 'harmony-json-v1';

/** What an older host keeps under a setting's name; "" when it knows none, nothing when it doesn't answer. */
function readStored(key: SettingKey): unknown {
  let hasAnswered = false;
  for (const namespace of READ_NAMESPACES) {
    const value = askHost('getData', namespace, storageKeyOf(key) ?? key);
    if (isSet(value)) return value;
    hasAnswered ||= value !== undefined;
  }
  return hasAnswered ? '' : undefined;
}

/** Hosts from before the settings protocol answer through single members; what they can't tell stays as it is. */
function readOlderHost(current: SettingsValues): SettingsValues {
  if (!window.zlobject) throw new Error('Native settings bridge unavailable');
  const values = { ...current };

  const language = askHost('getAppLanguage') || askHost('localLanguage') || readStored('i18n.locale');
  if (language) takeSetting(values, 'i18n.locale', language);

  const mode = readStored('orvex.defaultConversationMode');
  if (mode !== undefined) takeSetting(values, 'orvex.defaultConversationMode', mode === '' ? '0' : mode);

  const skin = askHost('getskin');
  if (skin !== undefined) values['appearance.effectiveTheme'] = skin === 'black' ? 'dark' : 'light';
  const colors = askHost('getUpDownColorSetting');
  if (colors !== undefined) takeSetting(values, 'appearance.upDownColor', isSet(colors) ? colors : '0');
  return values;
}

function olderHostCapabilities(key: SettingKey): SettingCapabilities {
  const has = hasHostMember;
  const readers: Record<SettingKey, boolean> = {
    'i18n.locale': has('getAppLanguage') || has('localLanguage') || has('getData'),
    'orvex.defaultConversationMode': has('getData'),
    'appearance.themeMode': false,
    'appearance.effectiveTheme': has('getskin'),
    'appearance.upDownColor': has('getUpDownColorSetting'),
  };
  const canWrite =
    (key === 'i18n.locale' && has('setAppLanguage')) ||
    (key === 'orvex.defaultConversationMode' && has('saveData'));
  return { read: readers[key], write: canWrite, hot: false };
}

/** Settings that live with the host: by its settings protocol, or member by member where it has none. */
export function createNativeSettings(isHarmony: boolean): SettingsBackend {
  let usesProtocol = false;
  let revision = 0;
  let reported: Record<string, SettingCapabilities> = {};

  const bridge = () => (isHarmony ? window.__orvexManagedDocument : window.zlobject);

  function read(current: SettingsValues, registrationId: string): SettingsValues {
    const target = bridge();
    if (!target) throw new Error('Native settings bridge unavailable');
    if (!target.getOrvexSettings) {
      if (isHarmony) throw new Error('Harmony settings protocol unavailable');
      return readOlderHost(current);
    }
    const reply = parseReply(target.getOrvexSettings(registrationId));
    if (reply.unsupported === true && !isHarmony) {
      usesProtocol = false;
      return readOlderHost(current);
    }
    if (reply.ok !== true || !reply.values) throw new Error('Native settings read rejected');
    usesProtocol = true;
    const values = { ...current };
    for (const [key, value] of Object.entries(reply.values)) {
      assertSettingKey(key);
      Object.assign(values, { [key]: acceptSetting(key, value) });
    }
    revision = Number(reply.revision) || 0;
    reported = reply.capabilities ?? {};
    return values;
  }

  function send(key: SettingKey, value: string): void {
    const target = bridge();
    if (usesProtocol && target?.setOrvexSetting) {
      if (parseReply(target.setOrvexSetting(key, value)).ok !== true) {
        throw new Error('Native settings write rejected');
      }
    } else if (key === 'i18n.locale') {
      const answer = window.zlobject?.setAppLanguage?.(value);
      if (isSet(answer) && acceptSetting(key, answer) !== value)
        throw new Error('Native language write failed');
    } else {
      const answer = window.zlobject?.saveData?.(STORAGE_NAMESPACE, storageKeyOf(key) ?? key, value);
      if (answer === 0 || answer === false) throw new Error('Native settings write failed');
    }
  }

  return {
    name: 'native',
    nativeRevision: () => revision,
    isPersistent: () => true,
    read,
    write(key, value, current, registrationId) {
      send(key, value);
      const values = read(current, registrationId);
      if (values[key] !== value) throw new Error('Native settings write not confirmed');
      return values;
    },
    capabilities: (key) =>
      usesProtocol || isHarmony ? (reported[key] ?? NO_CAPABILITIES) : olderHostCapabilities(key),
    release(registrationId) {
      if (isHarmony) askManagedDocument('releaseOrvexSettings', registrationId);
    },
  };
}
