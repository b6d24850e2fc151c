/*
 * Stacks the panels of the market overview, which take no props and get their data themselves, and
 * tracks the page view.
 */
import { useEffect } from 'react';
import { trackAssetsEvent } from '~/market/data/api/assetsTracking';
import { HotStocksPanel } from './HotStocksPanel';
import '../panes/marketPanes.css';
import { IndexPanels } from './IndexPanels';
import { HotBoardsPanel, SectorHeatPanel } from './SectorPanels';

interface MarketOverviewPaneProps {
  active?: boolean;
}

/** The Chinese market at a glance: indices, sectors and the stocks that many trade. */
export function MarketOverviewPane({ active = true }: MarketOverviewPaneProps) {
  // Counts a view on mounting as the active pane and at each later change from inactive to active;
  // other renders don't count.
  useEffect(() => {
    if (active) trackAssetsEvent('marketOverview.page-view');
  }, [active]);
  return (
    <div className="market-pane">
      <IndexPanels />
      <SectorHeatPanel />
      <HotBoardsPanel />
      <HotStocksPanel />
    </div>
  );
}
