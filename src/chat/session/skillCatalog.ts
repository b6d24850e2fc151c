import { forAccount } from '~/app/net/forAccount';
import { skillCatalogRevision, skillChangeMark } from '~/chat/skills/skillCatalogEvents';
import type { Skill } from '~/chat/skills/skillRecords';
import { listEnabledSkills, retiredSkillScope } from '~/chat/skills/skillsApi';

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

/** Asked for again when the user has changed their skills. */
const catalogs = forAccount(async (revision: number, _mark: string): Promise<SkillCatalog> => {
  // Several changes in one task call for one request.
  await Promise.resolve();
  if (revision !== skillCatalogRevision()) throw retiredSkillScope('Retired skill catalog');
  const { data } = await listEnabledSkills();
  return {
    createdSkills: data.created.data,
    officialSkills: data.unlocked.data,
    communitySkills: data.unlockedCommunity.data,
    internalSkills: data.unlockedInternal.data,
  };
});

/** The user's skills, asked for once per account and change of the skills. */
export const loadSkillCatalog = (): Promise<SkillCatalog> =>
  catalogs.get(skillCatalogRevision(), skillChangeMark());
