import { useMemo, useState } from 'react';
import type { Portfolio } from '~/market/data/api/portfolioRecords';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { type Loaded, useLoad } from '~/ui/load/useLoad';
import { useLongAbsences } from '~/ui/useLongAbsences';
import { loadPortfolioAnalysis, type PortfolioAnalysis } from './loadPortfolioAnalysis';

export interface ShownAnalysis {
  /** Another one with each load: what the reader has set for the last one goes. */
  key: string;
  /** The portfolio with the currency that amounts are shown in. */
  portfolio?: Portfolio;
  status: Loaded<PortfolioAnalysis>['status'];
  analysis?: PortfolioAnalysis;
  refresh: () => void;
}

interface KeptAnalysis {
  analysis: PortfolioAnalysis;
  /** As `useLongAbsences` counts them: after another one it is old. */
  absences: number;
}

/**
 * The analysis of a portfolio in a currency. What was complete is kept until it is refreshed, or until the reader comes
 * back after a long time: then it stays until the next one is there.
 */
export function usePortfolioAnalysis(owned: Portfolio | undefined, currency: string): ShownAnalysis {
  // Amounts are texts of a language.
  const language = useAppLanguage();
  const portfolio = useMemo(() => owned && { ...owned, currency }, [owned, currency]);
  const [{ round, kept }, setMemory] = useState({ round: 0, kept: new Map<string, KeptAnalysis>() });
  const absences = useLongAbsences();

  const cacheKey = portfolio ? `${portfolio.id}:${currency}:${language}` : '';
  const key = `${cacheKey}:${round}`;
  const known = kept.get(cacheKey);
  const isFresh = known?.absences === absences;
  const load = useLoad(!!portfolio && !isFresh && key, async () => {
    const analysis = await loadPortfolioAnalysis(portfolio!);
    if (analysis.isComplete) kept.set(cacheKey, { analysis, absences });
    return analysis;
  });

  const refresh = () => {
    const others = [...kept].filter(([name]) => !name.startsWith(`${portfolio?.id}:`));
    // Another map: what an earlier load still brings goes into the old one.
    setMemory({ round: round + 1, kept: new Map(others) });
  };
  return known && (isFresh || load.status === 'loading')
    ? { key, portfolio, status: 'ready', analysis: known.analysis, refresh }
    : // After a failure old figures would pass for those of today.
      {
        key,
        portfolio,
        status: load.status,
        analysis: load.status === 'failed' ? undefined : load.data,
        refresh,
      };
}
