/*
 * Dresses `ListRow` for the pickers: icon, title and description get spans of their own, and a
 * check fills the row's value while the card is selected.
 */
import type { ComponentProps } from 'react';
import { ListRow } from '~/ui/controls/ListRow';
import { Icon } from '~/ui/icons/Icon';
import './pickers.css';

/**
 * `picture` and `value` are withheld from callers because the card sets them itself; other props
 * pass through to the row.
 */
interface ChoiceCardProps extends Omit<ComponentProps<typeof ListRow>, 'picture' | 'value'> {
  icon?: ComponentProps<typeof ListRow>['picture'];
}

/** A skill, an expert or a mode in a list that one chooses from. */
export const ChoiceCard = ({
  icon,
  title,
  description,
  isSelected = false,
  className = '',
  ...row
}: ChoiceCardProps) => (
  <ListRow
    {...row}
    className={`composer-expert-card ${className}`.trim()}
    picture={icon && <span className="composer-expert-card-icon">{icon}</span>}
    title={<span className="composer-expert-card-title">{title}</span>}
    description={description && <span className="composer-expert-card-description">{description}</span>}
    isSelected={isSelected}
    value={isSelected && <Icon name="check" className="composer-expert-card-check" />}
  />
);
