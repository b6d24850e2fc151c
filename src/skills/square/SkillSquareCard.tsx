import { memo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { listOf } from '~/app/base/records/read';
import type { Skill } from '~/chat/skills/skillRecords';
import { skillDescription, skillName } from '~/chat/skills/skillTexts';
import { highlightSkills } from '~/chat/tags/highlightSkills';
import { IconButton } from '~/ui/controls/IconButton';
import { Switch } from '~/ui/controls/Switch';
import { SkillActionSheet } from './SkillActionSheet';
import { skillCategoriesOf } from './skillCategories';
import './SkillSquareCard.css';
import type { SkillSquare } from './SkillSquareContext';
import type { FoundSkill } from './skillTabs';
import { useCategoryText } from './useCategoryText';
import { useSkillActions } from './useSkillActions';

interface SkillSquareCardProps extends Omit<FoundSkill, 'skill'> {
  skill: Skill;
  /** Marked in the texts. */
  keyword: string;
  isEnglish: boolean;
  onOpen: (found: FoundSkill) => void;
  onSwitched: SkillSquare['syncSkillEnabledState'];
}

/** A skill of a list. Among those that are switched on it has a switch, elsewhere a menu. */
export const SkillSquareCard = memo(function SkillSquareCard({
  keyword,
  isEnglish,
  onOpen,
  onSwitched,
  ...found
}: SkillSquareCardProps) {
  const { t } = useTranslation();
  const categoryText = useCategoryText();
  const { skill, sourceTab, fromEnabledGroup } = found;
  const [isMenuOpen, setIsMenuOpen] = useState(false);
  const actions = useSkillActions(found, {
    isOwn: sourceTab === 'created',
    votes: sourceTab === 'community',
    syncSkillEnabledState: onSwitched,
  });
  const hasCases = listOf(skill.cases).length > 0 || listOf(skill.caseList).length > 0;
  const isOn = !!skill.isEnabled;

  return (
    <article className={`skill-square-card${isMenuOpen ? ' is-action-active' : ''}`}>
      <button type="button" className="skill-square-card__main" onClick={() => onOpen(found)}>
        <span className="skill-square-card__name">
          {highlightSkills(skillName(skill, isEnglish), keyword)}
        </span>
        <span className="skill-square-card__desc">
          {highlightSkills(skillDescription(skill, isEnglish), keyword)}
        </span>
        <span className="skill-square-card__tags">
          {!fromEnabledGroup &&
            skillCategoriesOf(skill).map((category) => (
              <span key={category.id} className="skill-square-card__tag">
                {categoryText(category)}
              </span>
            ))}
          {hasCases && <span className="skill-square-card__cases">{t('CaseIntro')}</span>}
        </span>
      </button>
      {fromEnabledGroup ? (
        <Switch
          isOn={isOn}
          label={`${t(isOn ? 'SkillDisableAction' : 'SkillEnableAction')} ${skillName(skill, isEnglish)}`}
          disabled={actions.isBusy}
          onChange={(enabled) => actions.switchTo(enabled, true)}
        />
      ) : (
        <>
          <IconButton
            icon="more"
            label={`${t('ManageSkill')} ${skillName(skill, isEnglish)}`}
            disabled={actions.isBusy}
            onClick={() => setIsMenuOpen(true)}
          />
          <SkillActionSheet of={actions} visible={isMenuOpen} onClose={() => setIsMenuOpen(false)} />
        </>
      )}
    </article>
  );
});
