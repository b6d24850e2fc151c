import type { ButtonHTMLAttributes, ReactNode } from 'react';
import { Icon } from '../icons/Icon';
import './ListRow.css';
import { pressableWhen } from './pressableWhen';

interface ListRowProps extends Omit<ButtonHTMLAttributes<HTMLButtonElement>, 'title' | 'value'> {
  picture?: ReactNode;
  title: ReactNode;
  /** The second line. */
  description?: ReactNode;
  /** What stands at the end: a number, a time, an arrow. */
  value?: ReactNode;
  /** In a list to choose from: whether this one is chosen. Without a value it then has a tick. */
  isSelected?: boolean;
}

/** A row that does something when it is tapped. */
export function ListRow({
  picture,
  title,
  description,
  value,
  isSelected,
  className,
  disabled = false,
  onClick,
  ...button
}: ListRowProps) {
  const classes = ['orvex-list-row', isSelected && 'is-selected', className];
  return (
    <button
      type="button"
      aria-pressed={button.role ? undefined : isSelected}
      {...pressableWhen(!disabled, onClick)}
      {...button}
      className={classes.filter(Boolean).join(' ')}
    >
      {picture && <span className="orvex-list-row__picture">{picture}</span>}
      <span className="orvex-list-row__text">
        <span className="orvex-list-row__title">{title}</span>
        {description && <span className="orvex-list-row__description">{description}</span>}
      </span>
      {value && <span className="orvex-list-row__value">{value}</span>}
      {isSelected && value === undefined && <Icon name="check" className="orvex-list-row__check" />}
    </button>
  );
}
