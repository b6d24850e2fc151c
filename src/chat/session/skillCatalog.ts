import { getAccountScope, isAccountScopeReadable } from '~/app/net/accountScope';
import type { Skill } from '~/markets/skills/skillRecords';
import { listEnabledSkills, retiredSkillScope } from '~/markets/skills/skillsApi';
import { createSkillScopeGuard, getSkillScopeKey } from './skillScope';

export interface SkillCatalog {
  readonly createdSkills: readonly Skill[];
  readonly officialSkills: readonly Skill[];
  readonly communitySkills: readonly Skill[];
  readonly internalSkills: readonly Skill[];
}

const nothing: readonly Skill[] = Object.freeze([]);

export const emptySkillCatalog: SkillCatalog = Object.freeze({
  createdSkills: nothing,
  officialSkills: nothing,
  communitySkills: nothing,
  internalSkills: nothing,
});

interface CatalogLoad {
  key: string;
  catalog: Promise<SkillCatalog>;
}

let latest: CatalogLoad | undefined;

async function requestCatalog(isCurrent: () => boolean): Promise<SkillCatalog> {
  const assertCurrent = () => {
    if (!isCurrent()) throw retiredSkillScope('Retired skill catalog');
  };
  // Several callers of one task may still replace each other.
  await Promise.resolve();
  assertCurrent();
  const { data } = await listEnabledSkills();
  assertCurrent();
  return {
    createdSkills: data.created.data,
    officialSkills: data.unlocked.data,
    communitySkills: data.unlockedCommunity.data,
    internalSkills: data.unlockedInternal.data,
  };
}

/** The user's skills, asked for once per account and change of the skills. */
export function loadSkillCatalog(): Promise<SkillCatalog> {
  if (!isAccountScopeReadable(getAccountScope())) {
    return Promise.reject(retiredSkillScope('Retired skill scope'));
  }
  const key = getSkillScopeKey();
  if (latest?.key === key) return latest.catalog;
  const isCurrent = createSkillScopeGuard(() => latest === load);
  const load: CatalogLoad = { key, catalog: requestCatalog(isCurrent) };
  latest = load;
  load.catalog.catch(() => {
    if (latest === load) latest = undefined;
  });
  return load.catalog;
}
