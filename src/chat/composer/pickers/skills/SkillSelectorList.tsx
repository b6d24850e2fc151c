/*
 * Lists skills as cards under a searchable header, with a status line below them and, if wanted, a
 * button to explore more. The skills pass through three steps: duplicates go, the keyword filters,
 * and useGrowingList cuts the result to what has been scrolled to. Keyword and selection belong to
 * the caller.
 */
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import type { SelectedSkill } from '~/chat/engine/conversation/QAItem';
import type { Skill } from '~/chat/skills/skillRecords';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { PickerHeader } from '../popover/PickerHeader';
import { type PickerLoad, PickerState } from '../popover/PickerState';
import { useGrowingList } from '../popover/useGrowingList';
import { distinctSkills, searchSkills } from './searchSkills';
import { SkillCard } from './SkillCard';

interface SkillSelectorListProps extends PickerLoad {
  /** Keep the same array while nothing in it changes. */
  skills?: readonly Skill[];
  selectedSkills?: readonly SelectedSkill[];
  keyword?: string;
  setKeyword?: (keyword: string) => void;
  /** Also for a skill that is selected already. */
  onSelect: (skill: Skill) => void;
  onClose?: () => void;
  onExplore?: () => void;
  disabled?: boolean;
}

/**
 * Kept outside the component so that a missing list is the same array at each render and the memos
 * below hold.
 */
const NOTHING: never[] = [];

/** The user's skills, to search and to choose from. */
export function SkillSelectorList({
  skills = NOTHING,
  selectedSkills = NOTHING,
  keyword = '',
  setKeyword,
  onSelect,
  onClose,
  onExplore,
  disabled = false,
  ...load
}: SkillSelectorListProps) {
  const { t } = useTranslation();
  const isEnglish = useAppLanguage() === 'en-US';
  // Trimmed for searching, marking and the empty text; the header gets the raw keyword, or a space
  // could not be typed.
  const query = keyword.trim();
  // Apart from the search, so that a key press does not look for duplicates again. The cards use
  // skillId as their key, which therefore has to be unique.
  const distinct = useMemo(() => distinctSkills(skills), [skills]);
  const entries = useMemo(() => searchSkills(distinct, query), [distinct, query]);
  // With 40 matches, 16 cards are drawn first, then 32, then all 40. A new entries array starts
  // again at 16.
  const { shown, endRef } = useGrowingList(entries);
  const selectedIds = new Set(selectedSkills.map(({ skillId }) => skillId));
  return (
    <div className="composer-expert-selector composer-skill-selector">
      <PickerHeader
        title={t('composer.skills')}
        searchLabel={t('composer.searchSkills')}
        keyword={keyword}
        setKeyword={setKeyword}
        onClose={onClose}
        searchTestId="skill-dropdown-search"
      />
      <div className="composer-expert-cards">
        {shown.map((skill) => (
          <SkillCard
            key={skill.skillId}
            skill={skill}
            keyword={query}
            isSelected={selectedIds.has(skill.skillId)}
            disabled={disabled}
            isEnglish={isEnglish}
            onSelect={onSelect}
          />
        ))}
        <div ref={endRef} />
        <PickerState
          {...load}
          waiting={t('composer.loadingSkills')}
          failed={t('composer.skillsFailed')}
          empty={entries.length === 0 && t(query ? 'composer.noMatchingSkills' : 'composer.noSkills')}
        />
      </div>
      {onExplore && (
        <button type="button" className="composer-expert-status composer-skill-explore" onClick={onExplore}>
          {t('composer.exploreSkills')}
        </button>
      )}
    </div>
  );
}
