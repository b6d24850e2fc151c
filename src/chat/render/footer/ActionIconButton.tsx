import { memo, type ReactNode } from 'react';
import './ActionIconButton.css';

interface ActionIconButtonProps {
  className?: string;
  active?: boolean;
  disabled?: boolean;
  onClick?: () => void;
  ariaLabel?: string;
  children: ReactNode;
}

export const ActionIconButton = memo(function ActionIconButton({
  className = '',
  active = false,
  disabled = false,
  onClick,
  ariaLabel,
  children,
}: ActionIconButtonProps) {
  const classes = ['view-action-icon', active && 'is-active', disabled && 'is-disabled', className];
  return (
    <button
      type="button"
      className={classes.filter(Boolean).join(' ')}
      aria-label={ariaLabel}
      disabled={disabled}
      onClick={onClick}
    >
      {children}
    </button>
  );
});
