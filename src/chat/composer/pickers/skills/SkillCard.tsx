/*
 * Shows one skill as a choice card, with the search keyword marked in its name and description. It
 * keeps no state: a click hands the whole skill to onSelect, and the caller decides what is
 * selected.
 */
import { memo } from 'react';
import type { Skill } from '~/chat/skills/skillRecords';
import { skillDescription, skillName } from '~/chat/skills/skillTexts';
import { highlightSkills } from '~/chat/tags/highlightSkills';
import { ChoiceCard } from '../popover/ChoiceCard';

interface SkillCardProps {
  skill: Skill;
  /** Marked in the texts. */
  keyword: string;
  isSelected: boolean;
  disabled?: boolean;
  isEnglish: boolean;
  className?: string;
  onSelect: (skill: Skill) => void;
}

/**
 * The memo spares a redraw only while each prop, onSelect included, stays the same by identity.
 */
export const SkillCard = memo(function SkillCard({
  skill,
  keyword,
  isSelected,
  disabled,
  isEnglish,
  className,
  onSelect,
}: SkillCardProps) {
  return (
    <ChoiceCard
      className={className}
      title={highlightSkills(skillName(skill, isEnglish), keyword)}
      description={highlightSkills(skillDescription(skill, isEnglish), keyword)}
      isSelected={isSelected}
      disabled={disabled}
      data-testid="skill-dropdown-item"
      data-skill-id={skill.skillId}
      onClick={() => onSelect(skill)}
    />
  );
});
