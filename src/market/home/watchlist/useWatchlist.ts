import { useCallback, useEffect, useEffectEvent, useMemo, useRef, useState } from 'react';
import { isRecord, listOf, recordOf, textOf } from '~/app/base/records/read';
import { useAccountScope } from '~/app/net/useAccountScope';
import { useLatest } from '~/app/net/useLatest';
import { loadCustomSectors, loadSectorElements, peekSectorElements } from '~/market/data/api/customSectors';
import { normalizeWatchlistItems, type WatchlistElement } from '~/market/data/api/normalizeWatchlistItems';
import { todayYmd } from '~/market/data/api/portfolioRequests';
import { useLoad } from '~/ui/load/useLoad';
import { whenLate } from '~/ui/load/whenLate';
import { whenReleased } from '~/ui/touch/whenReleased';

export interface Sector {
  id: string;
  name: string;
}

async function loadSectors(): Promise<Sector[]> {
  const reply = await loadCustomSectors();
  return listOf(Array.isArray(reply) ? reply : recordOf(reply).data)
    .filter(isRecord)
    .map(({ sectorId, id, sectorName, name }) => ({
      id: textOf(sectorId ?? id),
      name: textOf(sectorName ?? name),
    }))
    .filter(({ id }) => id);
}

interface Elements {
  status: 'loading' | 'ready' | 'failed';
  items: readonly WatchlistElement[];
}

const LOADING: Elements = { status: 'loading', items: [] };

const elementsOf = (reply: unknown): Elements => ({
  status: 'ready',
  items: normalizeWatchlistItems(reply),
});

/** The reader's first watchlist. It loads again behind the screen whenever the screen shows anew. */
export function useWatchlist(active: boolean) {
  const { scope } = useAccountScope();
  const latest = useLatest();
  const sectors = useLoad('watchlists', loadSectors);
  const [made, setMade] = useState<{ scope: object; sector: Sector }>();
  // The list of lists may not know the new one yet.
  const sector = sectors.data?.[0] ?? (made?.scope === scope ? made.sector : undefined);
  const sectorId = sector?.id ?? '';
  // What is held for another list, or another account, isn't shown.
  const owner = useMemo(() => ({ scope, sectorId }), [scope, sectorId]);
  const [held, setHeld] = useState<Elements & { owner: object }>();
  const elements = held?.owner === owner ? held : LOADING;

  const load = useCallback(
    async ({ isQuiet = false } = {}) => {
      const isLatest = latest();
      const show = (next: Elements) => setHeld({ ...next, owner });
      if (!isQuiet) show(LOADING);
      const fail = () => {
        if (isLatest() && !isQuiet) show({ ...LOADING, status: 'failed' });
      };
      try {
        const reply = loadSectorElements({ sectorId: owner.sectorId, date: todayYmd() });
        const elementsNow = elementsOf(await whenLate(reply, fail));
        // Rows that are there stay below the finger.
        whenReleased(() => isLatest() && show(elementsNow));
      } catch {
        fail();
      }
    },
    [latest, owner],
  );

  useEffect(() => {
    if (!owner.sectorId) return;
    const known = peekSectorElements({ sectorId: owner.sectorId, date: todayYmd() });
    if (known !== undefined) setHeld({ ...elementsOf(known), owner });
    void load({ isQuiet: known !== undefined });
  }, [load, owner]);

  const wasActive = useRef(false);
  const refresh = useEffectEvent(() => {
    if (wasActive.current && elements.status !== 'loading')
      void load({ isQuiet: elements.status === 'ready' });
    wasActive.current = true;
  });
  useEffect(() => {
    if (active) refresh();
  }, [active]);

  /** After a write. A load that has begun before it would bring the old list back. */
  const replaceItems = useCallback(
    (items: readonly WatchlistElement[]) => {
      latest();
      setHeld((before) => before && { ...before, status: 'ready', items });
    },
    [latest],
  );
  const { retry: loadSectorsAgain } = sectors;
  const showNewSector = useCallback(
    (fresh: Sector) => {
      setMade({ scope, sector: fresh });
      loadSectorsAgain();
    },
    [scope, loadSectorsAgain],
  );
  return { sectors, sector, elements, load, replaceItems, showNewSector };
}
