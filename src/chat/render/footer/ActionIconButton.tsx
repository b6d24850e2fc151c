import { memo, type ReactNode } from 'react';
import { pressableWhen } from '~/ui/controls/pressableWhen';
import './ActionIconButton.css';

interface ActionIconButtonProps {
  className?: string;
  active?: boolean;
  disabled?: boolean;
  onClick?: () => void;
  ariaLabel?: string;
  /** For whoever looks for the button, in any language. */
  name?: string;
  children: ReactNode;
}

export const ActionIconButton = memo(function ActionIconButton({
  className = '',
  active = false,
  disabled = false,
  onClick,
  ariaLabel,
  name,
  children,
}: ActionIconButtonProps) {
  const classes = ['view-action-icon', active && 'is-active', disabled && 'is-disabled', className];
  return (
    <button
      type="button"
      className={classes.filter(Boolean).join(' ')}
      name={name}
      aria-label={ariaLabel}
      {...pressableWhen(!disabled, onClick)}
    >
      {children}
    </button>
  );
});
