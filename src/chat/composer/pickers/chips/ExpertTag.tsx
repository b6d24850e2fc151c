/*
 * Draws an expert's picture, name and a cross in one chip. The press handlers sit on the outer
 * span, so the cross needs none of its own, and the translated label tells assistive technology
 * that pressing removes the expert.
 */
import { useTranslation } from 'react-i18next';
import { AvatarImage } from '~/ui/pictures/AvatarImage';
import { pressProps } from '~/ui/touch/pressProps';
import expertAvatar from '../experts/expertAvatar.svg';
import { Icon } from '~/ui/icons/Icon';
import '../../../tags/tags.css';
import './chips.css';

interface ExpertTagProps {
  name: string;
  /**
   * May be missing, as for a project member without icon or avatar; the bundled picture is the
   * fallback.
   */
  icon?: string;
  onRemove: () => void;
}

/** An expert that the next question goes to; a tap anywhere removes it. */
export function ExpertTag({ name, icon, onRemove }: ExpertTagProps) {
  const { t } = useTranslation();
  return (
    <span
      className="orvex-skill-tag readonly is-removable orvex-expert-tag"
      title={name}
      aria-label={t('composer.removeExpert', { name })}
      data-testid="chat-expert-tag"
      {...pressProps(onRemove)}
    >
      <AvatarImage className="orvex-expert-tag-avatar" src={icon} name={name} fallbackSrc={expertAvatar} />
      <span className="orvex-skill-tag-text">{name}</span>
      <Icon name="close" className="orvex-tag-close" />
    </span>
  );
}
