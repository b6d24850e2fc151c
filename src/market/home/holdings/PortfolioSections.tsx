import { useState } from 'react';
import type { Portfolio } from '~/market/data/api/portfolioRecords';
import { portfolioDateRange } from '~/market/data/api/portfolioRequests';
import { useOpenSecurity } from '~/market/data/lists/useOpenSecurity';
import { HoldingsMetrics } from './analysis/HoldingsMetrics';
import { PositionsSection } from './positions/PositionsSection';
import { HoldingTradeSheet } from './trade/HoldingTradeSheet';
import { useCashFlowMode } from './trade/useCashFlowMode';
import type { ShownAnalysis } from './usePortfolioAnalysis';

interface PortfolioSectionsProps {
  portfolio: Portfolio;
  shown: ShownAnalysis;
}

const NO_HOLDINGS: never[] = [];

/** What there is to know of one portfolio. */
export function PortfolioSections({ portfolio, shown }: PortfolioSectionsProps) {
  const { id, name, currency } = portfolio;
  const cashRule = useCashFlowMode(id);
  const openSecurity = useOpenSecurity();
  const [isTrading, setIsTrading] = useState(false);
  const [filter, setFilter] = useState({ key: '', text: '' });
  const { key, status, analysis, refresh } = shown;
  const isLoading = status === 'loading';
  const holdings = analysis?.holdings ?? NO_HOLDINGS;

  const openPosition = (code: string) =>
    openSecurity(code, {
      sourceType: 'holding-group',
      sourceId: id,
      sourceName: name || id,
      items: holdings.map((holding) => ({ code: holding.code, name: holding.name })),
    });

  return (
    <div className="holdings-sections">
      {(isLoading || !!analysis?.metrics?.length) && <HoldingsMetrics cards={analysis?.metrics} />}
      <PositionsSection
        holdings={holdings}
        isLoading={isLoading}
        currency={currency}
        cashMode={cashRule.mode}
        filter={filter.key === key ? filter.text : ''}
        onFilter={(text) => setFilter({ key, text })}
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
