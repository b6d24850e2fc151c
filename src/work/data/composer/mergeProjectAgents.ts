/*
 * Joins each member of a project to the first expert that shares one of its ids, and fills a row
 * from both. Fields of the member win over those of the expert unless the row works them out
 * itself, as it does for ids, names and the lock.
 */
import { agentIdCandidates, firstFilledText, memberAvatar } from '../records/memberRecords';
import type { ProjectMember } from '../records/WorkRecords';

export interface MemberRow extends ProjectMember {
  id: string;
  /** By which messages know the member. */
  identityId: string;
  code: string;
  rowKey: string;
  name: string;
  /** The name that a mention sends. */
  sendName: string;
  description: string;
  avatar: string;
  /** Can't be removed. */
  locked: boolean;
}

const describe = ({ description, desc, intro }: ProjectMember) => firstFilledText(description, desc, intro);

/** A project's members with what is known of them as experts. */
export function mergeProjectAgents(
  agents: readonly (ProjectMember | null)[] = [],
  experts: readonly ProjectMember[] = [],
): MemberRow[] {
  return agents.flatMap((agent, position) => {
    // Dropped here and not filtered beforehand, so `position` stays the index in the list as
    // given.
    if (!agent) return [];
    const keys = agentIdCandidates(agent);
    const expert = experts.find((one) => agentIdCandidates(one).some((key) => keys.includes(key))) ?? {};
    // Codes come before ids, whichever of the two records holds them. If all are empty the row
    // gets a key from its position and is locked.
    const id = firstFilledText(agent.code, expert.code, agent.id, agent.agent_id, expert.id, expert.agent_id);
    // What is shown prefers the display name, while `sendName` prefers the plain name: 宏观策略师 is
    // shown and macro is sent.
    const name = firstFilledText(agent.display_name, expert.display_name, agent.name, expert.name);
    return {
      ...expert,
      ...agent,
      id,
      identityId: firstFilledText(agent.id, agent.agent_id, expert.id) || id,
      code: firstFilledText(expert.code, agent.code),
      rowKey: id || `unknown:${position}`,
      name: name || id || '专家',
      sendName: firstFilledText(agent.name, expert.name, agent.display_name, expert.display_name),
      description: describe(agent) || describe(expert),
      avatar: memberAvatar(agent) || memberAvatar(expert),
      locked: [agent, expert].some((one) => one.orchestrator || one.is_system) || !id,
    };
  });
}
