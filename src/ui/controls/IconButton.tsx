import type { ButtonHTMLAttributes } from 'react';
import { Icon, type IconName } from '../icons/Icon';
import './IconButton.css';
import { pressableWhen } from './pressableWhen';

interface IconButtonProps extends ButtonHTMLAttributes<HTMLButtonElement> {
  icon: IconName;
  /** What it does, in the reader's language. */
  label: string;
}

/** A button with a sign on it; a switch that is on (`aria-pressed`) shows it filled. */
export const IconButton = ({
  icon,
  label,
  className = '',
  disabled = false,
  onClick,
  ...button
}: IconButtonProps) => (
  <button
    type="button"
    aria-label={label}
    {...button}
    {...pressableWhen(!disabled, onClick)}
    className={`orvex-icon-button ${className}`.trim()}
  >
    <Icon name={icon} isFilled={button['aria-pressed'] === true} />
  </button>
);
