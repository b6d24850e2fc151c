import type { NavigateFunction } from 'react-router';
import type { PersonalAssistant } from '~/chat/engine/protocol/AgentDescriptor';
import { personalAssistantChatPath } from '~/chat/partners/personalAssistantChatPath';

/** Begins a conversation with an advisor's digital human, or with the assistant. */
export function openChatWith(assistant: PersonalAssistant | null, navigate: NavigateFunction): void {
  window.dispatchEvent(new Event('orvex-close-skill-popover'));
  void navigate(personalAssistantChatPath(assistant));
}
