import { memo, type ComponentType } from 'react';
import type { Trend } from '~/market/data/quotes/quoteCells';
import { TrendText } from '~/market/data/quotes/TrendText';
import { useHasLargeText } from '~/ui/useTextScale';
import './RankTable.css';

export interface RankLineProps {
  code: string;
  trend: Trend;
  active: boolean;
}

interface RankTableRow {
  code: string;
  name: string;
  price: string;
  /** What the list is ordered by, or the day's change. */
  figure: string;
  /** Where the figure is neither a rise nor a fall. */
  figureTrend?: Trend;
  trend: Trend;
}

interface RankRowProps extends RankTableRow {
  active: boolean;
  Line: ComponentType<RankLineProps>;
  onOpen: (code: string) => void;
}

const RankRow = memo(function RankRow({
  code,
  name,
  price,
  figure,
  trend,
  figureTrend = trend,
  active,
  Line,
  onOpen,
}: RankRowProps) {
  return (
    <button type="button" className="rank-table__cells rank-table__row" onClick={() => onOpen(code)}>
      <span className="rank-table__name">
        <strong>{name}</strong>
        <small>{code}</small>
      </span>
      <span className="rank-table__line">
        <Line code={code} trend={trend} active={active} />
      </span>
      <TrendText trend={trend}>{price}</TrendText>
      <TrendText trend={figureTrend}>{figure}</TrendText>
    </button>
  );
});

interface RankTableProps extends Pick<RankRowProps, 'active' | 'Line' | 'onOpen'> {
  heads: [name: string, line: string, price: string, figure: string];
  rows: readonly RankTableRow[];
  /** Another list has rows of its own. */
  tab: string;
}

/** A ranking of securities, each with its last two days as a line. */
export const RankTable = ({ heads, rows, tab, ...row }: RankTableProps) => (
  <div className={useHasLargeText() ? 'rank-table is-large' : 'rank-table'}>
    <div className="rank-table__cells rank-table__head" aria-hidden>
      {heads.map((head) => (
        <span key={head}>{head}</span>
      ))}
    </div>
    {rows.map((security) => (
      <RankRow key={`${tab} ${security.code}`} {...security} {...row} />
    ))}
  </div>
);
