import { type ConversationMode, normalizeConversationMode } from '~/app/base/conversationMode';
import { getHostAdapter } from './hostBridge';

const SETTING = 'orvex.defaultConversationMode';

export const getDefaultConversationMode = (): ConversationMode =>
  normalizeConversationMode(getHostAdapter().settings.getSync(SETTING));

/** Throws when the host can't store it. */
export function setDefaultConversationMode(mode: unknown): void {
  getHostAdapter().settings.setSync(SETTING, normalizeConversationMode(mode));
}
