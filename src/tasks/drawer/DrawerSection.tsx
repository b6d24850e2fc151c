import { Children, type ReactNode, useState } from 'react';
import { Icon, type IconName } from '~/ui/icons/Icon';
import './DrawerSection.css';

interface DrawerSectionProps {
  icon: IconName;
  title: string;
  isSelected?: boolean;
  /** In place of the entries, when there are none. */
  empty?: ReactNode;
  children: ReactNode;
}

/** A list under a heading that folds it away. */
export function DrawerSection({ icon, title, isSelected = false, empty, children }: DrawerSectionProps) {
  const [isOpen, setIsOpen] = useState(true);
  return (
    <section>
      <button
        type="button"
        className={`task-drawer__category${isSelected ? ' is-active' : ''}`}
        aria-expanded={isOpen}
        onClick={() => setIsOpen(!isOpen)}
      >
        <Icon name={icon} size={18} />
        <span>{title}</span>
        <Icon name={isOpen ? 'down' : 'next'} size={16} />
      </button>
      {isOpen && children}
      {isOpen && empty && !Children.count(children) && <p className="task-drawer__empty">{empty}</p>}
    </section>
  );
}
