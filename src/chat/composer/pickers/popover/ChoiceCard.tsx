import type { ButtonHTMLAttributes, ReactNode } from 'react';
import { Icon } from '~/ui/icons/Icon';
import './pickers.css';

interface ChoiceCardProps extends Omit<ButtonHTMLAttributes<HTMLButtonElement>, 'title'> {
  icon?: ReactNode;
  title: ReactNode;
  description: ReactNode;
  isSelected?: boolean;
}

/** A skill, an expert or a mode in a list that one chooses from. */
export const ChoiceCard = ({
  icon,
  title,
  description,
  isSelected = false,
  className,
  ...button
}: ChoiceCardProps) => {
  const classes = ['composer-expert-card', className, icon && 'has-icon', isSelected && 'is-selected'];
  return (
    <button
      type="button"
      className={classes.filter(Boolean).join(' ')}
      aria-pressed={button.role ? undefined : isSelected}
      {...button}
    >
      {icon && <span className="composer-expert-card-icon">{icon}</span>}
      <span className="composer-expert-card-title">{title}</span>
      <span className="composer-expert-card-description">{description}</span>
      {isSelected && <Icon name="check" className="composer-expert-card-check" />}
    </button>
  );
};
