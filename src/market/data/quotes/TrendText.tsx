import type { ReactNode } from 'react';
import type { Trend } from './quoteCells';
import './TrendText.css';

interface TrendTextProps {
  trend: Trend;
  className?: string;
  children: ReactNode;
}

/** A figure in the colour of its rise or fall. */
export const TrendText = ({ trend, className = '', children }: TrendTextProps) => (
  <span className={`market-trend-text is-${trend} ${className}`.trim()}>{children}</span>
);
