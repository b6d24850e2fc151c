import type { Trend } from '~/market/data/quotes/quoteCells';
import './ChangeBadge.css';
import { changeLabel, changeTrendOf } from './changeNumber';

interface ChangeBadgeProps {
  change: string | number;
  /** Read from the change where nobody knows better. */
  trend?: Trend;
}

export const ChangeBadge = ({ change, trend = changeTrendOf(change) }: ChangeBadgeProps) =>
  change === '' ? null : <span className={`change-badge is-${trend}`}>{changeLabel(change)}</span>;
