import type { ComponentProps } from 'react';
import './FigureTable.css';

/** Figures in rows and columns. Large ones are wider than the card, which they then scroll in. */
export const FigureTable = ({ className = '', ...table }: ComponentProps<'table'>) => (
  <div className="figure-table-place">
    <table className={`figure-table ${className}`} {...table} />
  </div>
);
