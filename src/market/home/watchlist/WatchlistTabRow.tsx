import { createContext, useContext } from 'react';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { useLongPress } from '~/ui/touch/useLongPress';
import { securityNameOf } from './securityNameOf';
import { type TrendLines, trendLines } from './trendLines';
import type { WatchlistRow } from './watchlistColumns';
import { WatchlistFigures } from './WatchlistFigures';
import './WatchlistTab.css';
import './WatchlistTable.css';
import { WatchlistTrendSparkline } from './WatchlistTrendSparkline';

interface RowActions {
  onOpen: (item: WatchlistRow) => void;
  onMenu: (item: WatchlistRow, row: Element) => void;
  lines: TrendLines;
}

export const WatchlistTabRowContext = createContext<RowActions>({
  onOpen() {},
  onMenu() {},
  lines: trendLines(),
});

export function WatchlistTabRow({ item }: { item: WatchlistRow }) {
  const { onOpen, onMenu, lines } = useContext(WatchlistTabRowContext);
  const longPress = useLongPress({ onLongPress: (row) => onMenu(item, row) });
  return (
    <div className="watchlist-table__row" {...longPress} onClick={() => onOpen(item)}>
      <button type="button" className="watchlist-table__name">
        <b>{securityNameOf(item) || NO_VALUE}</b>
        <span>{item.code}</span>
      </button>
      <span className="watchlist-tab__trend">
        <WatchlistTrendSparkline code={item.code} trend={item.quoteTrend} lines={lines} />
      </span>
      <WatchlistFigures item={item} />
    </div>
  );
}
