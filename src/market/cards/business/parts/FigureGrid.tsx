/*
 * Lays out pairs of name and value as a description list, with the number of columns told to the
 * stylesheet by a class. Keys are places, so a figure is known by its position and not by its
 * label.
 */
import type { ReactNode } from 'react';
import type { Trend } from '~/market/data/quotes/quoteCells';
import { TrendText } from '~/market/data/quotes/TrendText';
import './FigureGrid.css';

interface Figure {
  label: ReactNode;
  value: ReactNode;
  /** Colours the value. */
  trend?: Trend;
}

/** Figures with their names above them, row by row. */
export const FigureGrid = ({ figures, columns }: { figures: readonly Figure[]; columns: 2 | 3 }) => (
  <dl className={`figure-grid is-${columns}`}>
    {figures.map(({ label, value, trend }, place) => (
      <div key={place}>
        <dt>{label}</dt>
        <dd>{trend ? <TrendText trend={trend}>{value}</TrendText> : value}</dd>
      </div>
    ))}
  </dl>
);
