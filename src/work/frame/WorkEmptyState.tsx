import type { ReactNode } from 'react';
import { Icon, type IconName } from '~/ui/icons/Icon';
import './WorkEmptyState.css';

const PICTURES = { tasks: 'check', files: 'file', references: 'quote' } satisfies Record<string, IconName>;

interface WorkEmptyStateProps {
  kind: keyof typeof PICTURES;
  children: ReactNode;
}

/** In place of a list within a card. */
export const WorkEmptyState = ({ kind, children }: WorkEmptyStateProps) => (
  <div className="orvex-work-detail-empty">
    <Icon name={PICTURES[kind]} size={40} strokeWidth={1.2} />
    <p>{children}</p>
  </div>
);
