import { useState } from 'react';
import type { Portfolio } from '~/market/data/api/portfolioRecords';
import { portfolioDateRange } from '~/market/data/api/portfolioRequests';
import { useOpenSecurity } from '~/market/data/lists/useOpenSecurity';
import { useLoad } from '~/ui/load/useLoad';
import { AnalysisSections } from './analysis/AnalysisSections';
import type { AnalysisPart } from './analysis/HoldingsChart';
import { type AllocationTab, loadAllocation } from './loadPortfolioAnalysis';
import { HoldingsQuickPrompts } from './prompts/HoldingsQuickPrompts';
import { PositionsSection } from './positions/PositionsSection';
import { HoldingTradeSheet } from './trade/HoldingTradeSheet';
import { useCashFlowMode } from './trade/useCashFlowMode';
import type { ShownAnalysis } from './usePortfolioAnalysis';

interface PortfolioSectionsProps {
  portfolio: Portfolio;
  shown: ShownAnalysis;
  /** There is nothing to analyse yet, but something to buy with. */
  hasOnlyCash?: boolean;
}

const NO_HOLDINGS: never[] = [];

/** What the reader sets holds for one load of the analysis. */
const NEW_VIEW = { key: '', filter: '', tab: 'industry' as AllocationTab };

/** What there is to know of one portfolio. */
export function PortfolioSections({ portfolio, shown, hasOnlyCash = false }: PortfolioSectionsProps) {
  const { id, name, currency } = portfolio;
  const cashRule = useCashFlowMode(id);
  const openSecurity = useOpenSecurity();
  const [isTrading, setIsTrading] = useState(false);
  const { key, status, analysis, refresh } = shown;
  const isLoading = status === 'loading';
  const holdings = analysis?.holdings ?? NO_HOLDINGS;

  const [lastView, setView] = useState(NEW_VIEW);
  const view = lastView.key === key ? lastView : { ...NEW_VIEW, key };
  const { tab } = view;
  const loadedAllocation = analysis?.allocations.get(tab);
  const allocation = useLoad(!!analysis && !loadedAllocation && `${key} ${tab}`, async () => {
    const entries = await loadAllocation(shown.portfolio ?? portfolio, tab);
    analysis?.allocations.set(tab, entries);
    return entries;
  });

  /** What was asked for and isn't there has failed. */
  const partOf = <Data,>(data: Data | undefined): AnalysisPart<Data> => ({
    status: isLoading ? 'loading' : data ? 'ready' : 'failed',
    data,
    retry: refresh,
  });
  const openPosition = (code: string) =>
    openSecurity(code, {
      sourceType: 'holding-group',
      sourceId: id,
      sourceName: name || id,
      items: holdings.map((holding) => ({ code: holding.code, name: holding.name })),
    });

  return (
    <div className="holdings-sections">
      {!hasOnlyCash && (
        <>
          {holdings.length > 0 && <HoldingsQuickPrompts />}
          <AnalysisSections
            metrics={partOf(analysis?.metrics)}
            allocationTab={tab}
            onAllocationTab={(chosen) => setView({ ...view, tab: chosen })}
            allocations={
              isLoading || loadedAllocation ? partOf(loadedAllocation) : { ...allocation, data: undefined }
            }
            holdings={partOf(analysis?.holdings)}
            contributors={partOf(analysis?.contributors)}
            styleFactors={partOf(analysis?.styleFactors)}
          />
        </>
      )}
      <PositionsSection
        holdings={holdings}
        isLoading={isLoading}
        currency={currency}
        reportingCurrency={shown.portfolio?.currency ?? currency}
        cashMode={cashRule.mode}
        filter={view.filter}
        onFilter={(filter) => setView({ ...view, filter })}
        onAdd={() => setIsTrading(true)}
        onOpen={openPosition}
      />
      <HoldingTradeSheet
        visible={isTrading}
        onClose={() => setIsTrading(false)}
        onSaved={refresh}
        portfolioId={id}
        changeDate={portfolioDateRange(portfolio).endDate}
        holdings={holdings}
        cashRule={cashRule}
      />
    </div>
  );
}
