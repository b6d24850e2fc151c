import { FLOW_TYPE_MAP } from '~/app/base/conversation/chatConstants';

/** What the composer looks like it is for: a chosen skill outweighs the chat mode. */
type ComposerModeKind = 'skill' | 'agent' | 'research' | 'quick';

export function composerModeKind(chatMode: string | undefined, hasSkill: boolean): ComposerModeKind {
  if (hasSkill) return 'skill';
  if (chatMode === FLOW_TYPE_MAP.AGENT) return 'agent';
  return chatMode === FLOW_TYPE_MAP.REASON || chatMode === FLOW_TYPE_MAP.THINK ? 'research' : 'quick';
}
