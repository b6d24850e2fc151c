import { createContext, type MouseEvent, useContext } from 'react';
import { useTranslation } from 'react-i18next';
import { PriceFlash } from '~/market/data/quotes/PriceFlash';
import { IconButton } from '~/ui/controls/IconButton';
import type { WatchlistRow } from './watchlistColumns';
import { WatchlistFigures } from './WatchlistFigures';
import './WatchlistTable.css';

interface RowActions {
  onAction: (action: 'open' | 'chat' | 'remove', item: WatchlistRow) => void;
  /** Which security is being removed or added; null when none is. */
  savingCode: string | null;
}

export const AssetsWatchlistRowContext = createContext<RowActions>({ onAction() {}, savingCode: null });

export function AssetsWatchlistRow({ item }: { item: WatchlistRow }) {
  const { t } = useTranslation();
  const { onAction, savingCode } = useContext(AssetsWatchlistRowContext);
  const act = (action: 'chat' | 'remove') => (event: MouseEvent) => {
    event.stopPropagation();
    onAction(action, item);
  };
  const price = item.quotePrice ? Number(item.quotePrice.replace(/,/g, '')) : Number.NaN;
  return (
    <div className="watchlist-table__row" onClick={() => onAction('open', item)}>
      <button type="button" className="watchlist-table__name">
        <b>{item.name || item.code}</b>
        <span>{item.code}</span>
      </button>
      <WatchlistFigures item={item} signsPercent />
      <span className="watchlist-table__actions">
        <IconButton icon="newChat" label={t('assetsWatchlistAddToChat')} onClick={act('chat')} />
        <IconButton
          icon="minus"
          label={t('assetsWatchlistRemoveStock')}
          disabled={savingCode === item.code}
          onClick={act('remove')}
        />
      </span>
      <PriceFlash price={price} enabled={Number.isFinite(price)} />
    </div>
  );
}
