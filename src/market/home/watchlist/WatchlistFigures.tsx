import { formatWatchlistCell } from './formatWatchlistCell';
import { WATCHLIST_COLUMNS, type WatchlistColumn, type WatchlistRow } from './watchlistColumns';
import './WatchlistTable.css';

interface WatchlistFiguresProps {
  item: WatchlistRow;
  /** The day's rise has a plus. */
  signsPercent?: boolean;
}

/** The cells of a row, below the headings of `WatchlistTable`. */
export const WatchlistFigures = ({ item, signsPercent = false }: WatchlistFiguresProps) =>
  WATCHLIST_COLUMNS.map(({ key, field, kind, isSigned, tone = 'flat' }: WatchlistColumn) => (
    <span
      key={key}
      className={`watchlist-table__cell watchlist-table__cell--${key} is-${tone === 'row' ? item.quoteTrend : tone}`}
    >
      <span className="watchlist-table__figure">
        {formatWatchlistCell(item[field], {
          kind,
          isSigned: isSigned || (signsPercent && key === 'percent'),
        })}
      </span>
    </span>
  ));
