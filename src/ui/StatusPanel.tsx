import type { ReactNode } from 'react';
import { Button } from './controls/Button';
import './StatusPanel.css';

interface StatusPanelProps {
  /** A small drawing, in the colour of hints. */
  picture?: ReactNode;
  title: string;
  /** It is all there is on the screen, and so its heading. */
  isHeading?: boolean;
  text?: ReactNode;
  actions?: { label: string; onClick: () => void; primary?: boolean; isDisabled?: boolean }[];
  /** "alert" for what went wrong, "status" for what simply isn't there. */
  role?: 'alert' | 'status';
}

/** Says in the middle of a screen or a card why there is nothing else, and offers the way on. */
export function StatusPanel({
  picture,
  title,
  isHeading,
  text,
  actions = [],
  role = 'status',
}: StatusPanelProps) {
  const Title = isHeading ? 'h1' : 'p';
  return (
    <div className="status-panel" role={role}>
      {picture && <div className="status-panel__picture">{picture}</div>}
      <Title className="status-panel__title">{title}</Title>
      {text && <p className="status-panel__text">{text}</p>}
      {actions.length > 0 && (
        <div className="status-panel__actions">
          {actions.map(({ label, onClick, primary, isDisabled }) => (
            <Button
              kind={primary ? 'filled' : 'plain'}
              key={label}
              className="status-panel__action"
              disabled={isDisabled}
              onClick={onClick}
            >
              {label}
            </Button>
          ))}
        </div>
      )}
    </div>
  );
}
