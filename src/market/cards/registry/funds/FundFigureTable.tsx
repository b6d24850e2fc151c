/*
 * Draws a table of fund figures with a heading cell per row and coloured, signed values after it.
 * Callers may replace the heading cell and the unit; without that a row shows its period and its
 * values as per cents.
 */
import type { ReactNode } from 'react';
import { FigureTable } from '../FigureTable';
import { fundChangeClass, formatFundChange } from '../fundFigures';
import '~/market/data/quotes/TrendText.css';
import type { FundFigureRow } from './fundLoads';

interface FundFigureTableProps {
  label: string;
  heads: readonly ReactNode[];
  /**
   * Each period must occur once, as it is the key of its table row.
   */
  rows: readonly FundFigureRow[];
  /** What stands before a row's figures. */
  nameOf?: (row: FundFigureRow, index: number) => ReactNode;
  /**
   * Asked with the index of the row, not of the column, so all figures of a row share one unit.
   * "ratio" leaves the per cent sign away.
   */
  unitOf?: (index: number) => 'percent' | 'ratio';
}

/** Two figures for each row, coloured by their sign. */
export const FundFigureTable = ({
  label,
  heads,
  rows,
  nameOf = ({ period }) => period,
  unitOf = () => 'percent',
}: FundFigureTableProps) => (
  <FigureTable aria-label={label}>
    <thead>
      <tr>
        {heads.map((head, index) => (
          <th key={index} aria-hidden={!head || undefined}>
            {head}
          </th>
        ))}
      </tr>
    </thead>
    <tbody>
      {rows.map((row, index) => (
        <tr key={row.period}>
          <th scope="row">{nameOf(row, index)}</th>
          {row.values.map((value, column) => (
            <td key={column} className={`market-trend-text ${fundChangeClass(value)}`}>
              {formatFundChange(value, unitOf(index))}
            </td>
          ))}
        </tr>
      ))}
    </tbody>
  </FigureTable>
);
