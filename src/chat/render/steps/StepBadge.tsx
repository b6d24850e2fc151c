import type { ReactNode } from 'react';
import './StepBadge.css';

interface StepBadgeProps {
  /** "pending", "running" or "working", "completed", "failed"; anything else looks like "pending". */
  status: string;
  className?: string;
  children: ReactNode;
}

/** How far a task of a plan has come, in a word. */
export const StepBadge = ({ status, className = '', children }: StepBadgeProps) => (
  <span className={`step-badge is-${status} ${className}`.trim()}>{children}</span>
);
