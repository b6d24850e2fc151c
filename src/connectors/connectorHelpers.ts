/*
 * Reads connector and channel data for the screens without changing it: texts, status, blank
 * fields, the chat prompt and the matching of channels. It keeps no state, and apart from the
 * random pick in connectorChatPrompt the same input gives the same result.
 */
import type { BilingualText, Connector, CredentialField, MediaChannel } from './Connector';

/**
 * An empty text counts as missing: 'en-GB' with no English gets the Chinese one, and so does 'fr'
 * if there is one.
 */
export function pickConnectorText(text: BilingualText | null | undefined, locale = 'zh-CN'): string {
  const chinese = text?.['zh-CN'] ?? '';
  const english = text?.['en-US'] ?? '';
  return (locale.startsWith('en') && english) || chinese || english;
}

export type ConnectorStatus = 'enabled' | 'disabled' | 'available';

/**
 * `enabled` counts only for a connected user.
 */
export function connectorStatus({ user }: Connector): ConnectorStatus {
  if (!user?.connected) return 'available';
  return user.enabled ? 'enabled' : 'disabled';
}

/** In the order of the form. */
export const missingRequiredFields = (
  fields: readonly CredentialField[],
  values: Readonly<Record<string, string | undefined>>,
): string[] =>
  fields.filter(({ key, required }) => required === true && !values[key]?.trim()).map(({ key }) => key);

/** Each user registers an application of his own there before he can agree to anything. */
export const isFeishuCustomOAuth = ({ auth }: Pick<Connector, 'auth'>): boolean =>
  auth?.type === 'OAUTH2' && auth.mode === 'CUSTOM' && auth.provider === 'feishu';

export const connectorDisplayName = ({ display, connectorCode }: Connector, locale?: string): string =>
  pickConnectorText(display?.identity?.displayName, locale) || connectorCode;

/** The agent knows the tag in this form only, whatever the reader's language. */
export function connectorChatPrompt(
  { prompts }: Pick<Connector, 'prompts'>,
  name: string,
  locale: string,
  defaultPrompt: string,
): string {
  const language = locale.startsWith('en') ? 'en-US' : 'zh-CN';
  const texts = (prompts ?? []).map((prompt) => prompt?.[language]?.trim()).filter(Boolean);
  // With no texts the index is 0, which finds undefined and so yields the default.
  const text = texts[Math.floor(Math.random() * texts.length)] ?? defaultPrompt;
  return `{连接器：${name}}${text}`;
}

type ChannelKey = Partial<Pick<MediaChannel, 'channelId' | 'channelIdentity' | 'channelType'>>;

export function isSameMediaChannel(one: ChannelKey, other: ChannelKey): boolean {
  // Differing ids don't settle it; equal identity and type still match.
  if (one.channelId && one.channelId === other.channelId) return true;
  const isSameName = !!one.channelIdentity && one.channelIdentity === other.channelIdentity;
  return isSameName && one.channelType === (other.channelType ?? 'WECHAT');
}
