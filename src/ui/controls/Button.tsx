import type { ButtonHTMLAttributes, Ref } from 'react';
import './Button.css';
import { pressableWhen } from './pressableWhen';

interface ButtonProps extends ButtonHTMLAttributes<HTMLButtonElement> {
  ref?: Ref<HTMLButtonElement>;
  /** "filled" is the one thing that a screen suggests, "dangerous" what can't be undone. */
  kind?: 'filled' | 'plain' | 'dangerous';
  /** Fits into a row or a card. */
  isSmall?: boolean;
  /** Its action runs: it keeps its width and its focus and takes no further tap. */
  isBusy?: boolean;
}

/** A button with words on it. */
export function Button({
  kind = 'plain',
  isSmall = false,
  isBusy = false,
  disabled = false,
  className,
  onClick,
  children,
  ...button
}: ButtonProps) {
  const classes = ['orvex-button', `is-${kind}`, isSmall && 'is-small', isBusy && 'is-busy', className];
  return (
    <button
      type="button"
      {...button}
      className={classes.filter(Boolean).join(' ')}
      aria-busy={isBusy || undefined}
      {...pressableWhen(!disabled && !isBusy, onClick)}
    >
      <span className="orvex-button__text">{children}</span>
    </button>
  );
}
