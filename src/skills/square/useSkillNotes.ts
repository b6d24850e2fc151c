import { useCallback, useEffect, useState } from 'react';
import { isAccountScopeCurrent } from '~/app/net/accountScope';
import { useAccountScopeGuard } from '~/app/net/useAccountScope';
import {
  SKILL_CATALOG_UPDATED_EVENT,
  type SkillCatalogChange,
  skillCatalogRevision,
} from '~/chat/skills/skillCatalogEvents';
import type { Skill } from '~/chat/skills/skillRecords';
import type { SkillGroupKey } from './skillTabs';

/** What has last become of a skill: lists that were read before don't know of it. */
export interface SkillNote {
  revision: number;
  state: 'on' | 'off' | 'deleted';
  /** Where it stands among those that are switched on. */
  place?: { skill: Skill; group: SkillGroupKey };
  /** Switched off, it leaves that place. */
  leaves?: boolean;
}

/** By skill, the latest one at the end. */
export type SkillNotes = ReadonlyMap<string, SkillNote>;

const NOTHING: SkillNotes = new Map();

/** A skill as a list had it, and when. */
export interface ReadSkill {
  skill: Skill;
  revision: number;
}

/** The same object as long as nothing has happened to it; undefined once it is gone. */
export function skillNow({ skill, revision }: ReadSkill, notes: SkillNotes): Skill | undefined {
  const note = notes.get(skill.skillId);
  if (!note || note.revision <= revision) return skill;
  return note.state === 'deleted' ? undefined : { ...skill, isEnabled: note.state === 'on' };
}

/** Follows the changes that the service has confirmed. `note` adds what only the screen knows of the last one. */
export function useSkillNotes() {
  const [notes, setNotes] = useState(NOTHING);
  useAccountScopeGuard(() => setNotes(NOTHING));
  const note = useCallback((skillId: string, what: Omit<SkillNote, 'revision'>) => {
    const latest = { ...what, revision: skillCatalogRevision() };
    setNotes((before) => new Map([...before].filter(([id]) => id !== skillId)).set(skillId, latest));
  }, []);
  useEffect(() => {
    const follow = (event: Event) => {
      const { skillId, scope, ...change } = (event as CustomEvent<SkillCatalogChange>).detail;
      if (!isAccountScopeCurrent(scope)) return;
      note(skillId, { state: 'deleted' in change ? 'deleted' : change.enabled ? 'on' : 'off' });
    };
    window.addEventListener(SKILL_CATALOG_UPDATED_EVENT, follow);
    return () => window.removeEventListener(SKILL_CATALOG_UPDATED_EVENT, follow);
  }, [note]);
  return { notes, note };
}
