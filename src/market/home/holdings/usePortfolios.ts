import { useState } from 'react';
import { keepEqual } from '~/app/base/records/keepEqual';
import { normalizePortfolios, type Portfolio } from '~/market/data/api/portfolioRecords';
import { listPortfolios } from '~/market/data/api/portfolios';
import { useLoad } from '~/ui/load/useLoad';

interface PortfolioList {
  portfolios: Portfolio[];
  /** Has joined the list since it was last loaded. */
  newcomer?: Portfolio;
}

/** The reader's portfolios and which of them shows. */
export function usePortfolios() {
  const load = useLoad('portfolios', async (_signal, shown?: PortfolioList) => {
    const portfolios = keepEqual(shown?.portfolios, normalizePortfolios(await listPortfolios()));
    const isKnown = ({ id }: Portfolio) => !shown || shown.portfolios.some((one) => one.id === id);
    return { portfolios, newcomer: portfolios.find((one) => !isKnown(one)) };
  });
  /** The ids to show, the dearest first: one that was just created isn't in the list yet. */
  const [wanted, setWanted] = useState<readonly string[]>([]);

  /** Gone at once, whenever the next list comes. */
  const [deleted, setDeleted] = useState<readonly string[]>([]);

  const portfolios = load.data?.portfolios.filter(({ id }) => !deleted.includes(id)) ?? [];
  const newcomer = portfolios.find(({ id }) => id === load.data?.newcomer?.id);
  const found = wanted.map((id) => portfolios.find((one) => one.id === id)).find(Boolean);
  const selected = found ?? newcomer ?? portfolios.at(0);
  // It stays the one that shows, whatever joins the list before it.
  if (selected && !found) setWanted([...wanted, selected.id]);

  return {
    load,
    portfolios,
    selected,
    select: (id: string) => setWanted([id]),
    /** Shows a portfolio as soon as the list has it. */
    showCreated(id: string) {
      setWanted([id, ...wanted]);
      load.retry();
    },
    dropDeleted(id: string) {
      setDeleted([...deleted, id]);
      load.retry();
    },
  };
}
