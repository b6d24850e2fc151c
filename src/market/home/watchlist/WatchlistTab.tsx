import { useEffect, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { openOrvexPage } from '~/app/host/hostBridge';
import { trackAssetsEvent } from '~/market/data/api/assetsTracking';
import { invalidateSectorElements } from '~/market/data/api/customSectors';
import type { WatchlistElement } from '~/market/data/api/normalizeWatchlistItems';
import { useOpenSecurity } from '~/market/data/lists/useOpenSecurity';
import { LoadState } from '~/ui/load/LoadState';
import { BubbleMenu } from '~/ui/menu/BubbleMenu';
import { showToast } from '~/ui/showToast';
import { StatusPanel } from '~/ui/StatusPanel';
import { useBusyAction } from '~/ui/useBusyAction';
import { useReturn } from '~/ui/useReturn';
import { changeWatchlist, orderWatchlist } from '~/market/data/api/changeWatchlist';
import { trendLines } from './trendLines';
import { useColumnFit } from './useColumnFit';
import { useRowAction } from './useRowAction';
import { useWatchlist } from './useWatchlist';
import { useWatchlistRows } from './useWatchlistRows';
import type { WatchlistRow } from './watchlistColumns';
import { WatchlistRecommendations } from './WatchlistRecommendations';
import './WatchlistTab.css';
import { WatchlistTabRow, WatchlistTabRowContext } from './WatchlistTabRow';
import { WatchlistTable } from './WatchlistTable';

const ROW_HEIGHT = 60;
const MENU_WIDTH = 288;
/** The lines of the last days grow by a minute a minute; nobody sees less than five. */
const LOOK_MS = 60_000;
const SORT_FAILED = '排序失败，请重试';

/** The securities that the reader follows, as the first tab of the market home. */
export function WatchlistTab({ active = true }: { active?: boolean }) {
  const { t } = useTranslation();
  const navigate = useNavigate();
  const openSecurity = useOpenSecurity();
  const { sectors, sector, elements, load, replaceItems } = useWatchlist(active);
  const { items, status } = elements;
  const { rows, sort, setSort } = useWatchlistRows(items);
  const [lines] = useState(trendLines);
  const [menu, setMenu] = useState<{ code: string; anchor: Element } | null>(null);
  const { busyId, run } = useBusyAction(() => setMenu(null));
  const fitRef = useColumnFit();
  const isSaving = busyId !== null;

  useEffect(() => {
    if (active) trackAssetsEvent('watchlist.page-view');
  }, [active]);
  useEffect(() => {
    if (!active) return undefined;
    lines.refresh();
    const timer = setInterval(lines.refresh, LOOK_MS);
    return () => clearInterval(timer);
  }, [active, lines]);
  useReturn(() => {
    if (!active || !sector) return;
    lines.refresh();
    invalidateSectorElements(sector.id);
    setSort(null);
    void load({ isQuiet: status === 'ready' });
  });

  /** Writes one after the other; a refusal is told in the service's words. */
  const write = (action: (sectorId: string) => Promise<void>, onSuccess: () => unknown) => {
    if (!sector) return;
    void run('write', () => action(sector.id), {
      onSuccess,
      onError: (error) => void showToast(error instanceof Error ? error.message : '', { icon: 'fail' }),
    });
  };
  const remove = (code: string) =>
    write(
      (sectorId) => changeWatchlist({ sectorId, remove: [code] }, t('assetsWatchlistRemoveFailed')),
      () => {
        replaceItems(items.filter((item) => item.code !== code));
        trackAssetsEvent('watchlist.item.remove', { target_detail_info: code });
      },
    );
  const move = (code: string, place: 'top' | 'bottom') => {
    const moved = items.filter((item) => item.code === code);
    const others = items.filter((item) => item.code !== code);
    const order = place === 'top' ? [...moved, ...others] : [...others, ...moved];
    write(
      (sectorId) =>
        orderWatchlist(
          sectorId,
          order.map((item) => item.code),
          SORT_FAILED,
        ),
      () => {
        replaceItems(order);
        setSort(null);
        // What came elsewhere meanwhile.
        void load({ isQuiet: true });
      },
    );
  };
  const edit = () => {
    if (!sector) return;
    const path = `/watchlist-edit?${new URLSearchParams({ sectorId: sector.id }).toString()}`;
    const [address] = window.location.href.split('#');
    const page = { mainUrl: `${address}#${path}&native=1`, mainTitle: '我的自选', whiteThemeMark: '0' };
    if (!openOrvexPage(page)) void navigate(path);
  };
  const addAll = (codes: readonly string[]) =>
    write(
      (sectorId) => changeWatchlist({ sectorId, add: codes }, t('assetsWatchlistAddFailed')),
      () => {
        void showToast(t('assetsWatchlistAddSuccess'), { icon: 'success' });
        return load();
      },
    );

  const onOpen = useRowAction(({ code }: WatchlistRow) => {
    if (!sector) return;
    trackAssetsEvent('watchlist.item.view', { target_detail_info: code });
    openSecurity(code, {
      sourceType: 'watchlist-sector',
      sourceId: sector.id,
      sourceName: sector.name || sector.id,
      items: rows.map((row) => ({ code: row.code, name: row.name })),
    });
  });
  const rowContext = useMemo(
    () => ({
      onOpen,
      onMenu: ({ code }: WatchlistElement, anchor: Element) => setMenu({ code, anchor }),
      lines,
    }),
    [onOpen, lines],
  );

  if (!sectors.data) return <LoadState of={sectors} waiting={t('assetsLoading')} failed={t('assetsError')} />;
  if (!sector) return <StatusPanel title={t('assetsWatchlistNoSector')} />;
  if (!rows.length) {
    return (
      <LoadState
        of={{ status, retry: () => void load() }}
        waiting={t('assetsLoading')}
        failed={t('assetsError')}
        empty={<WatchlistRecommendations isSaving={isSaving} onAddAll={addAll} />}
      />
    );
  }
  return (
    <WatchlistTabRowContext value={rowContext}>
      <WatchlistTable
        boxRef={fitRef}
        className="watchlist-tab"
        rows={rows}
        rowHeight={ROW_HEIGHT}
        Row={WatchlistTabRow}
        sort={sort}
        onSort={setSort}
        before={<span className="watchlist-tab__trend">{t('stockHomeHeaderTrend')}</span>}
      />
      {menu && (
        <BubbleMenu
          label={rows.find(({ code }) => code === menu.code)?.name ?? menu.code}
          anchor={menu.anchor}
          width={MENU_WIDTH}
          onClose={() => setMenu(null)}
          actions={[
            { label: '删除', isDisabled: isSaving, onSelect: () => remove(menu.code) },
            { label: '置顶', isDisabled: isSaving, onSelect: () => move(menu.code, 'top') },
            { label: '置底', isDisabled: isSaving, onSelect: () => move(menu.code, 'bottom') },
            { label: '编辑', isDisabled: isSaving, onSelect: edit },
          ]}
        />
      )}
    </WatchlistTabRowContext>
  );
}
