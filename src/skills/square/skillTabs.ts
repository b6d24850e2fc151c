import type { Skill } from '~/chat/skills/skillRecords';

/** Lists that come page by page; what is switched on of each is also a group of the first tab. */
export const ENABLED_GROUP_KEYS = ['created', 'official', 'community', 'internal'] as const;
export const TAB_KEYS = ['enabled', ...ENABLED_GROUP_KEYS] as const;

export type SkillGroupKey = (typeof ENABLED_GROUP_KEYS)[number];
export type SkillTabKey = (typeof TAB_KEYS)[number];

export const asSkillTab = (value: unknown): SkillTabKey | undefined => TAB_KEYS.find((key) => key === value);

/** Message keys. */
export const TAB_TITLES: Record<SkillTabKey, string> = {
  enabled: 'SkillTabEnabled',
  created: 'SkillGroupCreated',
  official: 'UnlockedByMe',
  community: 'SkillTabCommunity',
  internal: 'SkillGroupInternal',
};

/** A skill, and where the reader has found it. */
export interface FoundSkill {
  skill: Skill;
  fromTab: SkillTabKey;
  /** The list that the skill belongs to. */
  sourceTab?: SkillGroupKey;
  /** The group of the first tab in which it stood. */
  fromEnabledGroup?: SkillGroupKey;
}
