import { useEffect, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch } from 'react-redux';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { assetsActions } from '~/chat/engine/store/assetsSlice';
import { watchlistStockPrompt } from '~/chat/embedded/assetReferencePrompts';
import { trackAssetsEvent } from '~/market/data/api/assetsTracking';
import type { WatchlistElement } from '~/market/data/api/normalizeWatchlistItems';
import { useOpenSecurity } from '~/market/data/lists/useOpenSecurity';
import { setPointsClaimContent } from '~/tasks/onboarding/setPointsClaimContent';
import { LoadState } from '~/ui/load/LoadState';
import { showToast } from '~/ui/showToast';
import { useTapPause } from '~/ui/touch/useTapPause';
import { useBusyAction } from '~/ui/useBusyAction';
import './AssetsWatchlist.css';
import { AssetsWatchlistRow, AssetsWatchlistRowContext } from './AssetsWatchlistRow';
import { changeWatchlist } from '~/market/data/api/changeWatchlist';
import { formatWatchlistCell } from './formatWatchlistCell';
import { NoWatchlist } from './NoWatchlist';
import { useRowAction } from './useRowAction';
import { useWatchlist } from './useWatchlist';
import { useWatchlistRows } from './useWatchlistRows';
import type { WatchlistRow } from './watchlistColumns';
import { WatchlistEmptyGuide } from './WatchlistEmptyGuide';
import { WatchlistSearch } from './WatchlistSearch';
import { WatchlistTable } from './WatchlistTable';

const ROW_HEIGHT = 60;

const promptFor = ({ name, code, quotePrice, quotePercent, ...quote }: WatchlistRow) =>
  watchlistStockPrompt({
    name,
    code,
    price: quotePrice,
    percent: quotePercent,
    change: formatWatchlistCell(quote.quoteChange, { kind: 'price', isSigned: true }),
    volume: formatWatchlistCell(quote.quoteVolume, { kind: 'amount' }),
    turnover: formatWatchlistCell(quote.quoteTurnover, { kind: 'amount' }),
  });

/** The securities that the reader follows, as a part of the assets screen. */
export function AssetsWatchlist({ active = true }: { active?: boolean }) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const openSecurity = useOpenSecurity();
  const { sectors, sector, elements, load, replaceItems, showNewSector } = useWatchlist(active);
  const { items, status } = elements;
  const { rows, sort, setSort } = useWatchlistRows(items);
  const { busyId: savingCode, run } = useBusyAction();

  useEffect(() => {
    if (active) trackAssetsEvent('watchlist.page-view');
  }, [active]);

  const isKnown = !!sectors.data && (!sector || status === 'ready');
  const hasContent = items.length > 0;
  useEffect(() => {
    if (isKnown) setPointsClaimContent('WATCHLIST', hasContent);
  }, [isKnown, hasContent]);

  const removal = useTapPause();
  const change = (kind: 'Add' | 'Remove', security: WatchlistElement) => {
    if (!sector) return;
    const { code, name } = security;
    const part = kind === 'Add' ? { add: [code] } : { remove: [code] };
    const failure = t(`assetsWatchlist${kind}Failed`);
    void run(code, () => changeWatchlist({ sectorId: sector.id, ...part }, failure), {
      // Sorted rows move: the tap may have met another one.
      tell: () =>
        void showToast(`${name || code} · ${t(`assetsWatchlist${kind}Success`)}`, { icon: 'success' }),
      onSuccess() {
        if (kind === 'Remove') removal.begin();
        const others = items.filter((item) => item.code !== code);
        // The list says at once what the words say, also where it can't be loaded.
        replaceItems(kind === 'Add' ? [...others, security] : others);
        void load({ isQuiet: true });
      },
      onError: (error) => void showToast(error instanceof Error ? error.message : failure, { icon: 'fail' }),
    });
  };
  const add = (security: WatchlistElement) => {
    if (savingCode) return;
    trackAssetsEvent('search.add-to-watchlist', {
      page_name: 'myWatchlistPage',
      target_detail_info: security.code,
    });
    change('Add', security);
  };
  const onAction = useRowAction((action: 'open' | 'chat' | 'remove', item: WatchlistRow) => {
    const { code } = item;
    if (action === 'chat') {
      dispatch(a2aActions.setSelectedSecurities([]));
      dispatch(assetsActions.injectInputDraft(promptFor(item)));
    } else if (action === 'remove') {
      if (savingCode || !removal.isOver()) return;
      trackAssetsEvent('watchlist.item.remove', { target_detail_info: code });
      change('Remove', item);
    } else if (sector) {
      trackAssetsEvent('watchlist.item.view', { target_detail_info: code });
      openSecurity(code, {
        sourceType: 'watchlist-sector',
        sourceId: sector.id,
        sourceName: sector.name || sector.id,
        items: rows.map((row) => ({ code: row.code, name: row.name })),
      });
    }
  });
  const rowActions = useMemo(() => ({ onAction, savingCode }), [onAction, savingCode]);

  if (!sectors.data) return <LoadState of={sectors} waiting={t('assetsLoading')} failed={t('assetsError')} />;
  if (!sector) return <NoWatchlist onCreated={showNewSector} />;
  return (
    <div className="assets-watchlist">
      <WatchlistSearch onAdd={add} />
      {rows.length > 0 && (
        <AssetsWatchlistRowContext value={rowActions}>
          <WatchlistTable
            rows={rows}
            rowHeight={ROW_HEIGHT}
            Row={AssetsWatchlistRow}
            sort={sort}
            onSort={setSort}
            after={<span className="watchlist-table__actions">{t('assetsWatchlistHeaderAction')}</span>}
          />
        </AssetsWatchlistRowContext>
      )}
      {rows.length === 0 && (
        <div className="assets-watchlist__empty">
          <LoadState
            of={{ status, retry: () => void load() }}
            waiting={t('assetsLoading')}
            failed={t('assetsError')}
            empty={<WatchlistEmptyGuide />}
          />
        </div>
      )}
    </div>
  );
}
