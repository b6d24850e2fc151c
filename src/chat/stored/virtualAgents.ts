import type { AgentDescriptor } from '~/chat/engine/protocol/AgentDescriptor';
import { a2aEndpoint } from '~/chat/engine/protocol/builtInAgent';

/** Agents that have an address of their own, by the one conversation that each of them carries on. */
const agents = new Map<string, AgentDescriptor>();

/** Whoever comes back to the conversation goes on with its agent. */
export function rememberVirtualAgent(contextId: string, agent: AgentDescriptor): void {
  agents.set(contextId, agent);
}

export const virtualAgentOf = (contextId: string): AgentDescriptor | undefined => agents.get(contextId);

export const isVirtualAgent = ({ config }: AgentDescriptor): boolean =>
  (config?.url ?? a2aEndpoint) !== a2aEndpoint;
