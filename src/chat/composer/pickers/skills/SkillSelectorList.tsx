import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import type { SelectedSkill } from '~/chat/engine/conversation/QAItem';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import type { Skill } from '~/markets/skills/skillRecords';
import { EmptyReporter } from '../popover/EmptyReporter';
import { PickerHeader } from '../popover/PickerHeader';
import { useGrowingList } from '../popover/useGrowingList';
import { distinctSkills, searchSkills } from './searchSkills';
import { SkillCard } from './SkillCard';

interface SkillSelectorListProps {
  /** Keep the same array while nothing in it changes. */
  skills?: readonly Skill[];
  selectedSkills?: readonly SelectedSkill[];
  keyword?: string;
  setKeyword?: (keyword: string) => void;
  loading?: boolean;
  error?: unknown;
  onRetry?: () => void;
  /** Also for a skill that is selected already. */
  onSelect: (skill: Skill) => void;
  onClose?: () => void;
  onExplore?: () => void;
  disabled?: boolean;
}

const NOTHING: never[] = [];

/** The user's skills, to search and to choose from. */
export function SkillSelectorList({
  skills = NOTHING,
  selectedSkills = NOTHING,
  keyword = '',
  setKeyword,
  loading = false,
  error,
  onRetry,
  onSelect,
  onClose,
  onExplore,
  disabled = false,
}: SkillSelectorListProps) {
  const { t } = useTranslation();
  const isEnglish = useAppLanguage() === 'en-US';
  const query = keyword.trim();
  const distinct = useMemo(() => distinctSkills(skills), [skills]);
  const entries = useMemo(() => searchSkills(distinct, query), [distinct, query]);
  const { shown, endRef } = useGrowingList(entries);
  const selectedIds = new Set(selectedSkills.map(({ skillId }) => skillId));
  const isEmpty = !loading && !error && entries.length === 0;
  return (
    <div className="composer-expert-selector composer-skill-selector">
      <EmptyReporter empty={isEmpty} />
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
        {loading && (
          <p className="composer-expert-status composer-expert-loading" role="status">
            {t('composer.loadingSkills')}
          </p>
        )}
        {!!error && (
          <button type="button" className="composer-expert-status" onClick={() => onRetry?.()}>
            {t('composer.skillsFailed')}
          </button>
        )}
        {isEmpty && (
          <p className="composer-expert-status">
            {t(query ? 'composer.noMatchingSkills' : 'composer.noSkills')}
          </p>
        )}
      </div>
      {onExplore && (
        <button type="button" className="composer-expert-status composer-skill-explore" onClick={onExplore}>
          {t('composer.exploreSkills')}
        </button>
      )}
    </div>
  );
}
