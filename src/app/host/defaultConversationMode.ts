import { type ConversationMode, normalizeConversationMode } from '~/app/base/conversation/conversationMode';
import { getHostAdapter } from './hostBridge';

const SETTING = 'orvex.defaultConversationMode';

export const getDefaultConversationMode = (): ConversationMode =>
  normalizeConversationMode(getHostAdapter().settings.getSync(SETTING));

/** Throws when the host can't store it. Each start brings the mode that is there already, which costs no write. */
export function setDefaultConversationMode(value: unknown): void {
  const mode = normalizeConversationMode(value);
  if (mode !== getDefaultConversationMode()) getHostAdapter().settings.setSync(SETTING, mode);
}
