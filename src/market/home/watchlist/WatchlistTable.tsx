import { type CSSProperties, type ComponentType, type ReactNode, useCallback } from 'react';
import { useTranslation } from 'react-i18next';
import { LiveList } from '~/market/data/lists/LiveList';
import { useScrollPlace } from '~/ui/useReturnState';
import { useTextScale } from '~/ui/useTextScale';
import { nextSort, type WatchlistSort } from './sortWatchlist';
import { WATCHLIST_COLUMNS, type WatchlistRow } from './watchlistColumns';
import './WatchlistTable.css';

interface WatchlistTableProps {
  rows: readonly WatchlistRow[];
  rowHeight: number;
  Row: ComponentType<{ item: WatchlistRow }>;
  sort: WatchlistSort;
  onSort: (sort: WatchlistSort) => void;
  /** Headings of the row's own columns: between name and figures, and at the end. */
  before?: ReactNode;
  after?: ReactNode;
  className?: string;
  boxRef?: (box: HTMLElement | null) => (() => void) | undefined;
}

const arrows = { desc: '↓', asc: '↑' };

/** Securities and their figures in one box that scrolls both ways; the head and the names stay in sight. */
export function WatchlistTable({
  rows,
  rowHeight,
  Row,
  sort,
  onSort,
  before,
  after,
  className = '',
  boxRef,
}: WatchlistTableProps) {
  const { t } = useTranslation();
  const keepPlace = useScrollPlace('watchlist');
  const columns = { '--text-scale': useTextScale() } as CSSProperties;
  const box = useCallback(
    (element: HTMLElement | null) => {
      const ends = [keepPlace(element), boxRef?.(element)];
      return () => {
        for (const end of ends) end?.();
      };
    },
    [keepPlace, boxRef],
  );
  return (
    <div ref={box} className={`watchlist-table ${className}`.trim()} style={columns}>
      <div className="watchlist-table__content">
        <div className="watchlist-table__head">
          <span className="watchlist-table__name">{t('assetsWatchlistHeaderStock')}</span>
          {before}
          {WATCHLIST_COLUMNS.map((column) => (
            <button
              type="button"
              key={column.key}
              className={`watchlist-table__cell watchlist-table__cell--${column.key}`}
              onClick={() => onSort(nextSort(sort, column))}
            >
              {t(column.labelKey)}
              {sort?.column === column && arrows[sort.direction]}
            </button>
          ))}
          {after}
        </div>
        <LiveList items={rows} rowHeight={rowHeight} Row={Row} />
      </div>
    </div>
  );
}
