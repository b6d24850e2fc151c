/*
 * Loads the switched-on skills in four groups and lays over them what the user has changed since.
 * Each load keeps the revision it was read at; `groupNow` applies just the notes that are newer,
 * so a switch shows at once without another request. The groups are worked out again when either
 * the data or the notes change.
 */
import { useMemo } from 'react';
import { readDespiteChanges } from '~/chat/skills/readDespiteChanges';
import type { Skill } from '~/chat/skills/skillRecords';
import { listEnabledSkills } from '~/chat/skills/skillsApi';
import { type Loaded, useLoad } from '~/ui/load/useLoad';
import { useReturn } from '~/ui/useReturn';
import { ENABLED_GROUP_KEYS, type SkillGroupKey } from './skillTabs';
import { type SkillNotes } from './useSkillNotes';

export type EnabledSkills = Record<SkillGroupKey, Skill[]>;

async function loadGroups(signal: AbortSignal) {
  const { result, revision } = await readDespiteChanges(listEnabledSkills, signal);
  const { created, unlocked, unlockedCommunity, unlockedInternal } = result.data;
  const on = ({ data }: { data: Skill[] }) => data.map((skill) => ({ ...skill, isEnabled: true }));
  const groups: EnabledSkills = {
    created: on(created),
    official: on(unlocked),
    community: on(unlockedCommunity),
    internal: on(unlockedInternal),
  };
  return { groups, revision };
}

/** Those of one group, with what has happened since they were read. */
function groupNow(group: SkillGroupKey, read: Skill[], revision: number, notes: SkillNotes): Skill[] {
  // Data read at revision 5 takes in notes from 6 on; older ones would overwrite what the service
  // has already answered.
  const news = [...notes].filter(([, note]) => note.revision > revision);
  // A skill switched on joins the front of the group named in its note, and of no other. One
  // switched off with `leaves` goes, but without it the skill stays in place, marked as off, so it
  // can be switched on again there.
  return news.reduce((skills, [skillId, { state, place, leaves }]) => {
    const isThere = skills.some((skill) => skill.skillId === skillId);
    const isNew = !isThere && state === 'on' && place?.group === group;
    if (isNew) return [{ ...place.skill, isEnabled: true }, ...skills];
    if (!isThere) return skills;
    if (state === 'deleted' || (state === 'off' && leaves))
      return skills.filter((skill) => skill.skillId !== skillId);
    return skills.map((skill) =>
      skill.skillId === skillId ? { ...skill, isEnabled: state === 'on' } : skill,
    );
  }, read);
}

/** What the user has switched on, by source; loaded again quietly each time it comes into sight. */
export function useEnabledSkills(isShown: boolean, notes: SkillNotes): Loaded<EnabledSkills> {
  const load = useLoad(isShown && 'enabled skills', loadGroups);
  const { status, data, retry } = load;
  // Does nothing for a hidden tab, nor while a load is still running.
  useReturn(() => {
    if (isShown && status !== 'loading') retry();
  });
  const groups = useMemo(() => {
    if (!data) return undefined;
    const now = ENABLED_GROUP_KEYS.map((key) => [key, groupNow(key, data.groups[key], data.revision, notes)]);
    return Object.fromEntries(now) as EnabledSkills;
  }, [data, notes]);
  return { ...load, data: groups } as Loaded<EnabledSkills>;
}
