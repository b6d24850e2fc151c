import type { ReactNode } from 'react';
import { Icon } from '../icons/Icon';
import './SectionHeader.css';

interface SectionHeaderProps {
  title: ReactNode;
  /** A few words below the title, such as a date or a unit. */
  hint?: ReactNode;
  /** The way to everything that the section shows a part of. */
  more?: { label: string; onClick: () => void };
  /** Changes the section itself. */
  action?: { label: string; onClick: () => void };
  className?: string;
}

/** The heading of a card or of a part of a screen. */
export const SectionHeader = ({ title, hint, more, action, className = '' }: SectionHeaderProps) => (
  <header className={`orvex-section-header ${className}`.trim()}>
    <div className="orvex-section-header__text">
      <h2 className="orvex-section-header__title">{title}</h2>
      {hint && <p className="orvex-section-header__hint">{hint}</p>}
    </div>
    {more && (
      <button type="button" className="orvex-section-header__more" onClick={more.onClick}>
        {more.label}
        <Icon name="next" size={16} />
      </button>
    )}
    {action && (
      <button type="button" className="orvex-section-header__more" onClick={action.onClick}>
        {action.label}
      </button>
    )}
  </header>
);
