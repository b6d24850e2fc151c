import { inFrame, ownFrame, type SheetBodies } from '~/ui/sheet/sheetBodies';

export const marketSheets: SheetBodies = {
  'market-index-settings': ownFrame(() =>
    import('./home/overview/MarketIndexSettingsSheet').then((m) => m.MarketIndexSettingsSheet),
  ),
  'holdings-portfolio-builder': ownFrame(() =>
    import('./home/holdings/builder/HoldingsPortfolioBuilderSheet').then(
      (m) => m.HoldingsPortfolioBuilderSheet,
    ),
  ),
  'watchlist-edit': inFrame(
    () => import('./home/watchlist/WatchlistEditSheet').then((m) => m.WatchlistEditSheet),
    { isLocked: ({ saving }) => saving },
  ),
};
