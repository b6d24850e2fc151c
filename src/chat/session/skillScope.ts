import { getAccountScope, getArrivalScope, isAccountScopeReadable } from '~/app/net/accountScope';
import { skillCatalogRevision } from '~/chat/skills/skillCatalogEvents';

/** Names the account and the state of its skills. The composer compares the first three parts on their own. */
export function getSkillScopeKey(): string {
  const { identity, epoch, readable } = getArrivalScope();
  return JSON.stringify([identity, epoch, readable, skillCatalogRevision()]);
}

/** True while the account and its skills are those of now, and `isAlive` says so too. */
export function createSkillScopeGuard(isAlive: () => boolean = () => true): () => boolean {
  const scope = getAccountScope();
  const key = getSkillScopeKey();
  return () => isAlive() && isAccountScopeReadable(scope) && getSkillScopeKey() === key;
}
