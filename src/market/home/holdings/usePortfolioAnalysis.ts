import { useMemo, useState } from 'react';
import type { Portfolio } from '~/market/data/api/portfolioRecords';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { type Loaded, useLoad } from '~/ui/load/useLoad';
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

/** The analysis of a portfolio in a currency. What was complete is kept until it is refreshed. */
export function usePortfolioAnalysis(owned: Portfolio | undefined, currency: string): ShownAnalysis {
  // Amounts are texts of a language.
  const language = useAppLanguage();
  const portfolio = useMemo(() => owned && { ...owned, currency }, [owned, currency]);
  const [{ round, kept }, setMemory] = useState({ round: 0, kept: new Map<string, PortfolioAnalysis>() });

  const cacheKey = portfolio ? `${portfolio.id}:${currency}:${language}` : '';
  const key = `${cacheKey}:${round}`;
  const known = kept.get(cacheKey);
  const load = useLoad(!!portfolio && !known && key, async () => {
    const analysis = await loadPortfolioAnalysis(portfolio!);
    if (analysis.isComplete) kept.set(cacheKey, analysis);
    return analysis;
  });

  const refresh = () => {
    const others = [...kept].filter(([name]) => !name.startsWith(`${portfolio?.id}:`));
    // Another map: what an earlier load still brings goes into the old one.
    setMemory({ round: round + 1, kept: new Map(others) });
  };
  return known
    ? { key, portfolio, status: 'ready', analysis: known, refresh }
    : { key, portfolio, status: load.status, analysis: load.data, refresh };
}
