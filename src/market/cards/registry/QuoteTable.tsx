/*
 * Draws one row per security, its name and code in front and its figures behind. Cells are matched
 * to headings by place alone, so `labels` needs one for the name column first and then one for
 * each cell.
 */
import type { ReactNode } from 'react';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { FigureTable } from './FigureTable';
import '~/market/data/quotes/TrendText.css';

interface QuoteTableProps {
  /**
   * Each is its heading's React key as well, so no two may be the same.
   */
  labels: readonly string[];
  /**
   * `code` is the row's React key, so a security may stand here only once.
   */
  rows: readonly {
    code: string;
    name: string;
    cells: readonly { text: ReactNode; className?: string }[];
  }[];
}

/** Securities with their figures of this moment. */
export const QuoteTable = ({ labels, rows }: QuoteTableProps) => (
  <FigureTable>
    <thead>
      <tr>
        {labels.map((label) => (
          // A long pair of words may break behind its slash.
          <th key={label}>{label.replace('/', '/\u200b')}</th>
        ))}
      </tr>
    </thead>
    <tbody>
      {rows.map(({ code, name, cells }) => (
        <tr key={code}>
          <th scope="row">
            {name || NO_VALUE}
            <small>{code}</small>
          </th>
          {cells.map(({ text, className }, index) => (
            <td key={index} className={className && `market-trend-text ${className}`}>
              {text}
            </td>
          ))}
        </tr>
      ))}
    </tbody>
  </FigureTable>
);
