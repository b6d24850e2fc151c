import { useEffect, useEffectEvent, useRef } from 'react';
import { Button } from '~/ui/controls/Button';
import { AvatarImage } from '~/ui/pictures/AvatarImage';
import { useHasLargeText } from '~/ui/useTextScale';
import './ConnectorRow.css';

interface ConnectorRowProps {
  name: string;
  description: string;
  icon?: string;
  /** Shown as it is; empty for none. */
  status?: string;
  /** It is there, but the agent doesn't use it. */
  muted?: boolean;
  busy?: boolean;
  disabled?: boolean;
  /** It has just come from another list, in which it was pressed. */
  isMoved?: boolean;
  actionLabel?: string;
  onAction?: () => void;
}

/** A source of the user's, with the one thing that can be done with it now. */
export function ConnectorRow({
  name,
  description,
  icon = '',
  status,
  muted = false,
  busy,
  disabled,
  isMoved = false,
  actionLabel,
  onAction,
}: ConnectorRowProps) {
  const hasLargeText = useHasLargeText();
  const button = useRef<HTMLButtonElement>(null);
  const takeFocus = useEffectEvent(() => {
    if (isMoved && document.activeElement === document.body) button.current?.focus({ preventScroll: true });
  });
  useEffect(() => takeFocus(), []);
  return (
    <li className={`connector-row ${hasLargeText ? 'is-large' : ''}`}>
      <AvatarImage className="connector-row__icon" src={icon} name={name} isOutside />
      <div className="connector-row__text">
        <strong>{name}</strong>
        {description && <p>{description}</p>}
        {status && <span className={`connector-row__status${muted ? ' is-muted' : ''}`}>{status}</span>}
      </div>
      {actionLabel && (
        <Button
          ref={button}
          isSmall
          isBusy={busy}
          disabled={disabled && !busy}
          aria-label={`${actionLabel} ${name}`}
          onClick={onAction}
        >
          {actionLabel}
        </Button>
      )}
    </li>
  );
}
