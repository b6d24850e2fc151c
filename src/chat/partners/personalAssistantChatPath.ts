import { newStamp } from '~/app/base/records/newStamp';
import type { PersonalAssistant } from '~/chat/engine/protocol/AgentDescriptor';

/** The chat with an assistant, or with none the plain one: an earlier conversation or a new one. */
export function personalAssistantChatPath(
  assistant?: Pick<PersonalAssistant, 'relationshipId' | 'digitalHumanId'> | null,
  conversation?: { contextId?: string } | null,
): string {
  const query = new URLSearchParams();
  if (assistant) {
    query.set('digitalHuman', String(assistant.relationshipId));
    query.set('digitalHumanId', String(assistant.digitalHumanId));
  }
  if (conversation?.contextId) query.set('contextId', conversation.contextId);
  else query.set('newChat', newStamp());
  return `/zoltGPT/true?${query}`;
}
