import type { ReactNode } from 'react';
import { Icon } from '../icons/Icon';
import './Fold.css';

interface FoldProps {
  title: string;
  children: ReactNode;
}

/** A line that unfolds what it names, such as the answer to a question. Several form a list. */
export const Fold = ({ title, children }: FoldProps) => (
  <details className="orvex-fold">
    <summary>
      {title}
      <Icon name="down" size={18} />
    </summary>
    <div className="orvex-fold__content">{children}</div>
  </details>
);
