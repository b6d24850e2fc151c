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
  actionLabel?: string;
  onAction?: () => void;
}

/** A source of the user's, with the one thing that can be done with it now. */
export const ConnectorRow = ({
  name,
  description,
  icon = '',
  status,
  muted = false,
  busy,
  disabled,
  actionLabel,
  onAction,
}: ConnectorRowProps) => (
  <li className={`connector-row ${useHasLargeText() ? 'is-large' : ''}`}>
    <AvatarImage className="connector-row__icon" src={icon} name={name} isOutside />
    <div className="connector-row__text">
      <strong>{name}</strong>
      {description && <p>{description}</p>}
      {status && <span className={`connector-row__status${muted ? ' is-muted' : ''}`}>{status}</span>}
    </div>
    {actionLabel && (
      <Button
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
