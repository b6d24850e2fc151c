import { recordOf, textOf } from '~/app/base/records/read';
import { recordOnDevice } from '~/app/net/recordOnDevice';
import type { AgentDescriptor } from '~/chat/engine/protocol/AgentDescriptor';
import { a2aEndpoint } from '~/chat/engine/protocol/builtInAgent';

type Agents = Record<string, AgentDescriptor>;

const MOST_AGENTS = 100;

/**
 * Agents that have an address of their own, by the one conversation that each of them carries on, the latest last. The
 * conversation's own record doesn't tell whom it talks to.
 */
const agents = recordOnDevice<Agents>({
  place: 'orvex_virtual_agents',
  // Some hosts name nobody.
  identify: ({ identity }) => identity,
  read: (stored) => {
    const known = Object.entries(recordOf(stored) as Agents);
    return Object.fromEntries(known.filter(([, agent]) => textOf(recordOf(recordOf(agent).config).url)));
  },
});

/** Whoever comes back to the conversation goes on with its agent. */
export function rememberVirtualAgent(contextId: string, agent: AgentDescriptor): void {
  const { [contextId]: _former, ...others } = agents.peek() ?? {};
  const latest = Object.entries(others).slice(1 - MOST_AGENTS);
  agents.set({ ...Object.fromEntries(latest), [contextId]: agent });
}

export const virtualAgentOf = (contextId: string): AgentDescriptor | undefined => agents.peek()?.[contextId];

export const isVirtualAgent = ({ config }: AgentDescriptor): boolean =>
  (config?.url ?? a2aEndpoint) !== a2aEndpoint;
