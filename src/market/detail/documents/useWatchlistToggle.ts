import { useCallback, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { firstCustomSectorId, loadSectorElements } from '~/market/data/api/customSectors';
import { watchlistCodes } from '~/market/data/api/normalizeWatchlistItems';
import { todayYmd } from '~/market/data/api/portfolioRequests';
import { normalizeCode } from '~/market/data/quotes/quoteCells';
import { changeWatchlist } from '~/market/data/api/changeWatchlist';
import { useLoad } from '~/ui/load/useLoad';
import { showToast } from '~/ui/showToast';
import { useBusyAction } from '~/ui/useBusyAction';
import { useReturn } from '~/ui/useReturn';

async function isWatched(code: string): Promise<boolean> {
  const sectorId = await firstCustomSectorId();
  if (!sectorId) return false;
  const reply = await loadSectorElements({ sectorId, date: todayYmd() });
  return watchlistCodes(reply).includes(code);
}

/** Whether a security is in the reader's watchlist, and the switch that puts it there or takes it out. */
export function useWatchlistToggle(zoltCode: string, source = 'assets-stock-detail') {
  const { t } = useTranslation();
  const code = normalizeCode(zoltCode);
  // What a change has made of it needn't be asked for.
  const told = useRef<boolean>(null);
  const watched = useLoad(code && `watched ${code}`, async () => {
    const known = told.current;
    told.current = null;
    return known ?? isWatched(code);
  });
  const { busyId, run } = useBusyAction();
  const inWatchlist = watched.data === true;
  const { retry: reload } = watched;
  // The list may have changed on a page above this one.
  useReturn(reload);

  const toggle = useCallback(() => {
    if (!code) return;
    const failure = t(inWatchlist ? 'assetsWatchlistRemoveFailed' : 'assetsHotTopicAddToSectorFailed');
    const change = async () => {
      const sectorId = await firstCustomSectorId().catch(() => {
        throw new Error(failure);
      });
      if (!sectorId) throw new Error(t('assetsHotTopicNoSector'));
      const list = [code];
      await changeWatchlist(
        { sectorId, source, ...(inWatchlist ? { remove: list } : { add: list }) },
        failure,
      );
    };
    void run('watch', change, {
      tell() {
        const done = inWatchlist ? 'assetsStockDetailUnwatchSuccess' : 'assetsHotTopicAddToSectorSuccess';
        void showToast(t(done), { icon: 'success' });
      },
      onSuccess() {
        told.current = !inWatchlist;
        reload();
      },
      onError: (error) => void showToast(error instanceof Error ? error.message : failure, { icon: 'fail' }),
    });
  }, [code, inWatchlist, reload, run, source, t]);

  return { inWatchlist, loading: busyId !== null, toggle };
}
