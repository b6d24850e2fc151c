/*
 * Lists what goes along with the next question as removable chips, and draws nothing when there is
 * none. The order is fixed: fixed expert, project leader, project members, active expert, skills,
 * securities. Removal is left to the caller's callbacks, and the chips follow the new props. The
 * one thing remembered between renders is the last count of chips, which tells an addition from a
 * removal.
 */
import { type ReactNode, useEffect, useRef } from 'react';
import { SecurityTypeBadge } from '~/chat/tags/SecurityTypeBadge';
import { SkillTag } from '~/chat/tags/SkillTag';
import type { SelectedSecurity } from '~/chat/engine/store/A2AState';
import type { SelectedSkill } from '~/chat/engine/conversation/QAItem';
import { translate } from '~/i18n/translate';
import { pressProps } from '~/ui/touch/pressProps';
import { Icon } from '~/ui/icons/Icon';
import type { ProjectScope } from '../ProjectScope';
import { ExpertTag } from './ExpertTag';
import { PrimaryExpertSwitch } from './PrimaryExpertSwitch';
import './chips.css';

interface ChatInputMixedTagsProps {
  skills?: readonly SelectedSkill[];
  selectedSecurities?: readonly SelectedSecurity[];
  activeExpert?: string;
  activeExpertIcon?: string;
  /** The chip of an expert that can't be changed. */
  fixedExpertTag?: ReactNode;
  projectScope?: ProjectScope | null;
  hasActiveMode?: boolean;
  onRemoveSkill?: (skill: SelectedSkill) => void;
  onRemoveStock?: (security: SelectedSecurity) => void;
  onRemoveExpert?: () => void;
  onPrimaryExpertOpenChange?: (isOpen: boolean) => void;
}

interface StockChipProps {
  security: SelectedSecurity;
  onRemove?: (security: SelectedSecurity) => void;
}

/**
 * The whole chip is the target of the tap, and the cross is just a sign. The stock icon fills in
 * where the security has no type.
 */
const StockChip = ({ security, onRemove }: StockChipProps) => (
  <span
    className="orvex-stock-chip"
    title={security.name}
    aria-label={translate('composer.removeSecurity', { name: security.name })}
    data-stock-code={security.code}
    {...pressProps(() => onRemove?.(security))}
  >
    {!security.securityType && <Icon name="stock" className="orvex-stock-tag-icon" />}
    <SecurityTypeBadge label={security.securityType} category={security.securityCategory} />
    <span className="orvex-stock-chip__text">{security.name}</span>
    <Icon name="close" className="orvex-tag-close" />
  </span>
);

/** What the next question carries: experts, skills and securities. */
export function ChatInputMixedTags({
  skills = [],
  selectedSecurities = [],
  activeExpert = '',
  activeExpertIcon,
  fixedExpertTag,
  projectScope,
  hasActiveMode = false,
  onRemoveSkill,
  onRemoveStock,
  onRemoveExpert,
  onPrimaryExpertOpenChange,
}: ChatInputMixedTagsProps) {
  // A chosen leader comes before the project's own assistant; either one is enough to show the
  // switch.
  const leader = projectScope?.primaryExpert ?? projectScope?.fixedExpert;
  const members = projectScope?.selectedExperts ?? [];
  // The lists that can grow. The leader, the active expert and the fixed tag are left out, so a
  // change of those doesn't scroll.
  const lists = [skills, selectedSecurities, members];
  // Two skills, one security and no members give 3.
  const count = lists.reduce((sum, { length }) => sum + length, 0);
  const list = useRef<HTMLDivElement>(null);
  // Starts at the first count, so chips that are there from the beginning cause no scrolling.
  const shownCount = useRef(count);
  // Going from 2 to 3 chips scrolls to the end; going from 3 to 2, or swapping one for another,
  // keeps the position.
  useEffect(() => {
    // The newest stands last, where it may be out of sight.
    if (count > shownCount.current && list.current) list.current.scrollTop = list.current.scrollHeight;
    // Updated after removals too: from 3 to 2 and back to 3, the last step compares 3 with 2 and
    // scrolls. Kept at 3, it would miss the new chip.
    shownCount.current = count;
  }, [count]);
  // Has to stay below the hooks, because React needs the same hooks in each render, also in those
  // that show nothing.
  if (!activeExpert && !fixedExpertTag && !leader && lists.every((list) => list.length === 0)) return null;
  return (
    <div
      className={`chat-input-mixed-tags${hasActiveMode ? ' chat-input-mixed-tags--with-header' : ''}`}
      data-testid="chat-input-tags"
    >
      <div ref={list} className="chat-input-mixed-tags__list">
        {fixedExpertTag}
        {projectScope && leader && (
          <PrimaryExpertSwitch projectScope={projectScope} onOpenChange={onPrimaryExpertOpenChange} />
        )}
        {members.map((expert) => (
          <ExpertTag
            key={expert.canonicalName}
            name={expert.name ?? ''}
            icon={expert.icon || expert.avatar}
            onRemove={() => projectScope?.onRemoveExpert?.(expert)}
          />
        ))}
        {activeExpert && (
          <ExpertTag name={activeExpert} icon={activeExpertIcon} onRemove={() => onRemoveExpert?.()} />
        )}
        {skills.map((skill) => (
          <SkillTag
            key={`skill-${skill.skillId || skill.nameCn || skill.nameEn}`}
            skill={skill}
            onRemove={onRemoveSkill}
          />
        ))}
        {selectedSecurities.map((security) => (
          <StockChip key={`stock-${security.code}`} security={security} onRemove={onRemoveStock} />
        ))}
      </div>
    </div>
  );
}
