import { newId } from '~/app/base/records/dataHelpers';
import type { A2AClient } from '~/chat/engine/client/A2AClient';
import { createAgentClient } from '~/chat/engine/client/createAgentClient';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';

interface ResetOptions {
  /** A new one by default. */
  contextId?: string;
  /** Speaks to the built-in agent by default. */
  client?: A2AClient | null;
  /** The agent and its expert stay the partner. */
  keepsAgent?: boolean;
  /** Another user has signed in. */
  isOtherUsers?: boolean;
}

/** The one way from a conversation to the next: the old one's requests end, and nothing of it is left. */
export function resetConversation({
  contextId = newId(),
  client,
  keepsAgent,
  isOtherUsers,
}: ResetOptions = {}): string {
  appStore.getState().a2a.a2aClient?.cancelAllRequests();
  const a2aClient = client ?? createAgentClient();
  appStore.dispatch(a2aActions.resetConversation({ contextId, a2aClient, keepsAgent, isOtherUsers }));
  return contextId;
}
