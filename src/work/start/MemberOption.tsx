import { useTranslation } from 'react-i18next';
import { Icon } from '~/ui/icons/Icon';
import type { MemberRow } from '../data/composer/mergeProjectAgents';
import { MemberFace } from '../frame/MemberFace';
import './MemberOption.css';

interface MemberOptionProps {
  member: MemberRow;
  isSelected: boolean;
  disabled?: boolean;
  onToggle: () => void;
}

/** An expert who may be chosen as a member. */
export function MemberOption({ member, isSelected, disabled = false, onToggle }: MemberOptionProps) {
  const { t } = useTranslation();
  const name = `${member.name}${member.locked ? t('work.systemMemberSuffix') : ''}`;
  return (
    <label className={`orvex-work-member-option ${isSelected ? 'is-selected' : ''}`.trim()}>
      <MemberFace className="orvex-work-member-face" face={member.avatar} name={member.name} />
      <span className="orvex-work-member-about">
        <strong>{name}</strong>
        {member.description && <small>{member.description}</small>}
      </span>
      <input
        type="checkbox"
        className="orvex-unseen"
        aria-label={name}
        checked={isSelected}
        disabled={disabled || member.locked || !member.id}
        onChange={onToggle}
      />
      <span className="orvex-work-member-check" aria-hidden="true">
        {isSelected && <Icon name="check" size={16} />}
      </span>
    </label>
  );
}
