import { createContext, type RefObject, useContext } from 'react';
import type { Skill } from '~/chat/skills/skillRecords';
import type { Loaded } from '~/ui/load/useLoad';
import type { Pages } from '~/ui/load/usePages';
import type { SkillCategoryOption } from './skillCategories';
import type { FoundSkill, SkillTabKey } from './skillTabs';
import type { EnabledSkills } from './useEnabledSkills';
import type { SkillFilter } from './useSkillList';

export interface SkillSquare extends SkillFilter {
  /** Another screen is around the square: it has the header and the row of tabs. */
  embedded: boolean;
  tabItems: { id: SkillTabKey; label: string }[];
  activeKey: SkillTabKey;
  setActiveKey: (key: SkillTabKey) => void;
  isInternalUser: boolean;
  enabledState: Loaded<EnabledSkills>;
  /** The list of the active tab; undefined on the first one. */
  activeList: Pages<Skill> | undefined;
  skillCategoryOptions: readonly SkillCategoryOption[];
  /** Searches for the trimmed words. */
  setKeyword: (keyword: string) => void;
  setCategoryIds: (ids: string[]) => void;
  /** How far each tab was scrolled. */
  scrollTopByTabRef: RefObject<Partial<Record<SkillTabKey, number>>>;
  goToSkillDetail: (found: FoundSkill) => void;
  /** After the service has confirmed the change. `isKept` leaves a skill in sight that was switched off. */
  syncSkillEnabledState: (found: FoundSkill, enabled: boolean, isKept?: boolean) => void;
}

const Context = createContext<SkillSquare | null>(null);

export const SkillSquareProvider = Context.Provider;

/** For the screens within `SkillSquareLayout`. */
export function useSkillSquare(): SkillSquare {
  const square = useContext(Context);
  if (!square) throw new Error('The square is around its screens only');
  return square;
}
