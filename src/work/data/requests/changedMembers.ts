import { mergeProjectAgents } from '../composer/mergeProjectAgents';
import { resolveMemberIds } from '../records/memberRecords';
import type { ProjectMember } from '../records/WorkRecords';
import { workApi } from './workApi';

export interface MemberChange {
  added?: readonly string[];
  removed?: readonly string[];
}

/**
 * Whom to save after a change of a project's team, as it stands at the service now. A write carries all members, and what a
 * screen has of them may be old: the rest was changed elsewhere since. `experts` are what the ids were merged with.
 */
export async function changedMembers(
  projectId: string,
  { added = [], removed = [] }: MemberChange,
  experts: readonly ProjectMember[] = [],
): Promise<string[]> {
  const rows = mergeProjectAgents(await workApi.agents(projectId), experts);
  const ids = rows.flatMap(({ id }) => (removed.includes(id) ? [] : id));
  return resolveMemberIds(rows, [...ids, ...added]);
}
