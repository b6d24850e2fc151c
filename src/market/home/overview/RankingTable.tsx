/*
 * Draws securities as rows of name, figure and change, with the reason below where there is one. A
 * whole row is one button that passes its code to onOpen. The rows are memoised, so after new
 * quotes only those with a changed value are drawn again.
 */
import { memo } from 'react';
import type { Trend } from '~/market/data/quotes/quoteCells';
import { TrendText } from '~/market/data/quotes/TrendText';
import { useHasLargeText } from '~/ui/useTextScale';
import './RankingTable.css';

interface RankingRowProps {
  code: string;
  name: string;
  /** A price or an amount. */
  figure: string;
  /** Absent where the figure tells no direction. */
  figureTrend?: Trend;
  change: string;
  changeTrend: Trend;
  reason?: string;
}

/**
 * Takes the fields one by one and not as a row object. Callers build new objects at each render,
 * which memo would see as changes, while equal strings compare as equal.
 */
const RankingRow = memo(function RankingRow({
  code,
  name,
  figure,
  figureTrend,
  change,
  changeTrend,
  reason,
  onOpen,
}: RankingRowProps & { onOpen: (code: string) => void }) {
  return (
    <li>
      <button type="button" className="ranking-table__row" onClick={() => onOpen(code)}>
        <span className="ranking-table__cells">
          <span className="ranking-table__name">{name}</span>
          {figureTrend ? <TrendText trend={figureTrend}>{figure}</TrendText> : <span>{figure}</span>}
          <TrendText trend={changeTrend} className="ranking-table__change">
            {change}
          </TrendText>
        </span>
        {reason && <span className="ranking-table__reason">{reason}</span>}
      </button>
    </li>
  );
});

interface RankingTableProps {
  /**
   * The texts also serve as React keys, so the three have to differ from each other.
   */
  heads: [name: string, figure: string, change: string];
  /**
   * The id is only the React key and must be unique in the list. It stands apart from the code,
   * which may be empty for some rows.
   */
  rows: readonly (RankingRowProps & { id: string })[];
  /** Keep the same function: rows are drawn anew with another one. */
  onOpen: (code: string) => void;
}

/** A short list of securities with the reason why each of them moves. */
export const RankingTable = ({ heads, rows, onOpen }: RankingTableProps) => (
  <div className={useHasLargeText() ? 'ranking-table-place is-large' : 'ranking-table-place'}>
    <div className="ranking-table__cells ranking-table__head" aria-hidden>
      {heads.map((head) => (
        <span key={head}>{head}</span>
      ))}
    </div>
    <ol className="ranking-table">
      {rows.map(({ id, ...row }) => (
        <RankingRow key={id} {...row} onOpen={onOpen} />
      ))}
    </ol>
  </div>
);
