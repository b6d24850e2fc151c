import { mergeProjectAgents } from '../composer/mergeProjectAgents';
import { resolveMemberIds } from '../records/memberRecords';
import type { ProjectMember } from '../records/WorkRecords';
import { workApi } from './workApi';

export interface MemberChange {
  added?: readonly string[];
  removed?: readonly string[];
}

/**
 * Changes a project's team as it stands at the service now. A write carries all members, and what a screen has of them may
 * be old: the rest was changed elsewhere since, or a moment ago. `experts` are what the ids were merged with.
 */
export async function changeMembers(
  projectId: string,
  { added = [], removed = [] }: MemberChange,
  experts: readonly ProjectMember[] = [],
): Promise<void> {
  const rows = mergeProjectAgents(await workApi.agents(projectId), experts);
  const ids = rows.flatMap(({ id }) => (removed.includes(id) ? [] : id));
  await workApi.updateProjectSettings(projectId, { agents: resolveMemberIds(rows, [...ids, ...added]) });
}
