import { formatWatchlistCell } from './formatWatchlistCell';
import { watchlistColumns, type WatchlistRow } from './watchlistColumns';
import './WatchlistTable.css';

interface WatchlistFiguresProps {
  item: WatchlistRow;
  /** A rise in per cent has a plus. */
  signsPercent?: boolean;
}

/** The cells of a row, below the headings of `WatchlistTable`. */
export const WatchlistFigures = ({ item, signsPercent = false }: WatchlistFiguresProps) =>
  watchlistColumns.map(([key, { field, kind, isSigned, tone = 'flat' }]) => (
    <span
      key={key}
      className={`watchlist-table__cell watchlist-table__cell--${key} is-${tone === 'row' ? item.quoteTrend : tone}`}
    >
      <span className="watchlist-table__figure">
        {formatWatchlistCell(item[field], {
          kind,
          isSigned: isSigned || (signsPercent && kind === 'percent'),
        })}
      </span>
    </span>
  ));
