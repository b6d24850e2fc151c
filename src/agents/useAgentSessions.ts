/*
 * Reads the anchors of one business code and lays the user's own additions and deletions over
 * them, so that the list follows at once without another read. The changes carry the account scope
 * in which they were made and count only there.
 */
import { useState } from 'react';
import { useAccountScope } from '~/app/net/useAccountScope';
import { useLoad } from '~/ui/load/useLoad';
import { AGENT_TYPES, listVirtualAgents, type VirtualAgent } from './virtualAgentApi';

/** Under which the service deletes it. */
export const sessionId = ({ agentId, id }: VirtualAgent): string => agentId || String(id ?? '');

const NO_CHANGES: { added: VirtualAgent[]; removed: string[] } = { added: [], removed: [] };

/** The anchors of one kind of agents, with what the user has added and deleted since they were read. */
export function useAgentSessions(businessCode: number | string) {
  const load = useLoad(`anchors ${businessCode}`, (signal) =>
    listVirtualAgents({ type: AGENT_TYPES.anchor, businessCode }, signal),
  );
  const { scope } = useAccountScope();
  const [changes, setChanges] = useState({ scope, ...NO_CHANGES });
  // Changes from another scope are treated as none, which keeps one account's anchors out of
  // another's list. The next add or remove overwrites them.
  const { added, removed } = changes.scope === scope ? changes : NO_CHANGES;

  const read = load.data ?? [];
  const known = new Set(read.map(sessionId));
  // Additions stand in front, newest first, and give way once the read list has the same id;
  // deletions apply to both. Read [a, b] with added [c, a] and removed [b] gives [c, a].
  const list = [...added.filter((agent) => !known.has(sessionId(agent))), ...read].filter(
    (agent) => !removed.includes(sessionId(agent)),
  );
  return {
    load,
    list,
    add: (agent: VirtualAgent) => setChanges({ scope, added: [agent, ...added], removed }),
    remove: (id: string) => setChanges({ scope, added, removed: [...removed, id] }),
  };
}
