import type { ComponentType, MouseEvent } from 'react';
import { translate } from '~/i18n/translate';
import { pressProps } from '~/ui/touch/pressProps';
import { Icon } from '~/ui/icons/Icon';
import './tags.css';

/** A skill as the composer, a question or an inline tag names it. */
export interface TaggedSkill {
  skillId?: string;
  nameCn?: string;
  nameEn?: string;
  label?: string;
  id?: string;
}

interface SkillTagProps<Skill extends TaggedSkill> {
  skill?: Skill;
  readonly?: boolean;
  /** Makes the chip removable. */
  onRemove?: (skill: Skill) => void;
  icon?: ComponentType<{ className?: string }>;
}

/** A skill keeps its Chinese name in the English interface: it is what the agent knows it by. */
export function SkillTag<Skill extends TaggedSkill>({
  skill,
  readonly = true,
  onRemove,
  icon: OwnIcon,
}: SkillTagProps<Skill>) {
  const name = skill && (skill.nameCn || skill.nameEn || skill.label || skill.skillId || skill.id);
  if (!name) return null;
  const remove = onRemove && (() => onRemove(skill));
  return (
    <span
      className={`orvex-skill-tag${readonly ? ' readonly' : ''}${remove ? ' is-removable' : ''}`}
      title={name}
      aria-label={remove && translate('composer.removeSkill', { name })}
      data-testid="chat-skill-tag"
      data-skill-id={skill.skillId ?? ''}
      data-skill-name={name}
      {...pressProps(remove)}
      onClick={(event: MouseEvent) => {
        event.preventDefault();
        event.stopPropagation();
        remove?.();
      }}
    >
      {OwnIcon ? (
        <OwnIcon className="orvex-skill-tag-icon" />
      ) : (
        <Icon name="skill" size={14} className="orvex-skill-tag-icon" />
      )}
      <span className="orvex-skill-tag-text">{name}</span>
      {remove && <Icon name="close" size={14} className="orvex-skill-tag-close-icon" />}
    </span>
  );
}
