import { useCallback, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useLatest } from '~/app/net/useLatest';
import { firstCustomSectorId } from '~/market/data/api/customSectors';
import { showToast } from '~/ui/showToast';
import { changeWatchlist } from '~/market/data/api/changeWatchlist';

/** Adds securities to the reader's first watchlist, from wherever one sees them. */
export function useWatchlistQuickAdd(source: string) {
  const { t } = useTranslation();
  const latest = useLatest();
  const [savingCodes, setSavingCodes] = useState<ReadonlySet<string>>(new Set());

  const addToWatchlist = useCallback(
    async (code: string) => {
      const failure = t('assetsHotTopicAddToSectorFailed');
      const isWanted = latest(code);
      const add = async () => {
        const sectorId = await firstCustomSectorId().catch(() => {
          throw new Error(failure);
        });
        if (!sectorId) throw new Error(t('assetsHotTopicNoSector'));
        await changeWatchlist({ sectorId, add: [code], source }, failure);
      };
      setSavingCodes((codes) => new Set(codes).add(code));
      const outcome = await add().then(
        () => ({ icon: 'success', text: t('assetsHotTopicAddToSectorSuccess') }) as const,
        (error: Error) => ({ icon: 'fail', text: error.message }) as const,
      );
      setSavingCodes((codes) => new Set([...codes].filter((other) => other !== code)));
      if (isWanted()) void showToast(outcome.text, { icon: outcome.icon });
    },
    [t, latest, source],
  );
  return { addToWatchlist, savingCodes };
}
