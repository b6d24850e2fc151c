import type { ConversationMode } from '~/app/base/conversation/conversationMode';
import { type AppLanguage, normalizeLanguage } from '~/i18n/normalizeLanguage';

export interface SettingsValues {
  'i18n.locale': AppLanguage;
  'orvex.defaultConversationMode': ConversationMode;
  'appearance.themeMode': 'light' | 'dark' | 'system';
  /** Follows the theme mode, and with "system" the phone. */
  'appearance.effectiveTheme': 'light' | 'dark';
  /** Which colour means a rise. */
  'appearance.upDownColor': '0' | '1';
}

export type SettingKey = keyof SettingsValues;

export interface SettingCapabilities {
  read: boolean;
  write: boolean;
  /** Changes arrive without a reload of the page. */
  hot: boolean;
}

/** Where the values live. Reading and writing return all values; both throw when the other side refuses. */
export interface SettingsBackend {
  name: 'native' | 'browser';
  nativeRevision: () => number;
  isPersistent: () => boolean;
  read: (current: SettingsValues, registrationId: string) => SettingsValues;
  write: (key: SettingKey, value: string, current: SettingsValues, registrationId: string) => SettingsValues;
  capabilities: (key: SettingKey) => SettingCapabilities;
  release: (registrationId: string) => void;
}

interface SettingRule<Value> {
  initial: Value;
  /** In local storage, and in the storage of hosts without the settings protocol. */
  storageKey?: string;
  accept: (value: unknown) => Value | undefined;
}

/** Hosts send some of the codes as numbers. */
const oneOf =
  <Value extends string>(...accepted: Value[]) =>
  (value: unknown): Value | undefined =>
    accepted.find((item) => item === (typeof value === 'number' ? String(value) : value));

const RULES: { [K in SettingKey]: SettingRule<SettingsValues[K]> } = {
  'i18n.locale': { initial: 'zh-CN', storageKey: 'appLanguage', accept: normalizeLanguage },
  'orvex.defaultConversationMode': {
    initial: '0',
    storageKey: 'defaultConversationMode',
    accept: oneOf('0', '2', '12'),
  },
  'appearance.themeMode': {
    initial: 'system',
    storageKey: 'orvex.themeMode',
    accept: oneOf('light', 'dark', 'system'),
  },
  'appearance.effectiveTheme': { initial: 'light', accept: oneOf('light', 'dark') },
  'appearance.upDownColor': { initial: '0', storageKey: 'orvex.upDownColor', accept: oneOf('0', '1') },
};

export const SETTING_KEYS: readonly SettingKey[] = [
  'i18n.locale',
  'orvex.defaultConversationMode',
  'appearance.themeMode',
  'appearance.effectiveTheme',
  'appearance.upDownColor',
];

export const DEFAULT_SETTINGS: Readonly<SettingsValues> = {
  'i18n.locale': RULES['i18n.locale'].initial,
  'orvex.defaultConversationMode': RULES['orvex.defaultConversationMode'].initial,
  'appearance.themeMode': RULES['appearance.themeMode'].initial,
  'appearance.effectiveTheme': RULES['appearance.effectiveTheme'].initial,
  'appearance.upDownColor': RULES['appearance.upDownColor'].initial,
};

export const storageKeyOf = (key: SettingKey): string | undefined => RULES[key].storageKey;

export function assertSettingKey(key: string): asserts key is SettingKey {
  if (!SETTING_KEYS.some((known) => known === key)) throw new Error(`Unknown setting: ${key}`);
}

export function acceptSetting<K extends SettingKey>(key: K, value: unknown): SettingsValues[K] {
  const accepted = RULES[key].accept(value);
  if (accepted === undefined) throw new Error(`Invalid setting: ${key}`);
  return accepted;
}

/** Sets the value if it is an acceptable one, else leaves the old one in place. */
export function takeSetting<K extends SettingKey>(values: SettingsValues, key: K, value: unknown): void {
  values[key] = RULES[key].accept(value) ?? values[key];
}
