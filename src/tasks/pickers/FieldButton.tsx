import type { ButtonHTMLAttributes } from 'react';
import { Icon } from '~/ui/icons/Icon';
import './FieldButton.css';

/** Shows what is chosen, and opens the list to choose from. */
export const FieldButton = ({ children, ...button }: ButtonHTMLAttributes<HTMLButtonElement>) => (
  <button type="button" {...button} className="context-task-field">
    <span className="context-task-field__value">{children}</span>
    <Icon name="down" size={18} />
  </button>
);
