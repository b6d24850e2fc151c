/*
 * Ties the key of a card to a component whose code comes by dynamic import. The loaders on top
 * import a module and mostly pick one card out of it; the table at the end wraps each in
 * `lazyComponent`. `StockCardList` looks its descriptors' keys up there, so a new card needs an
 * entry here and a descriptor under the same `CardKey`.
 */
import type { ComponentType } from 'react';
import { lazyComponent } from '~/ui/lazyComponent';
import type { CardKey } from './cardDescriptors';
import type { CardProps } from './CardProps';

/**
 * Functions, not promises: a bare `import()` would fetch every card as soon as this object is
 * made. The paths are written out because bundlers split code by what they can read in the call.
 */
const stocks = {
  // The modules export their cards by name, so `then` takes the component out, and the loader
  // resolves to the card itself.
  composition: () => import('./stocks/MainCompositionCard').then((m) => m.MainCompositionCard),
  indicators: () => import('./stocks/KeyIndicatorsCard').then((m) => m.KeyIndicatorsCard),
  peers: () => import('./stocks/PeerComparisonCard').then((m) => m.PeerComparisonCard),
  dividends: () => import('./stocks/DividendPayoutCard').then((m) => m.DividendPayoutCard),
  research: () => import('./stocks/ResearchFocusCard').then((m) => m.ResearchFocusCard),
  // Belongs to the key `fundHoldingStatistics`, a card for shares; `funds.holdings` is another
  // one.
  holdings: () => import('./stocks/FundHoldingStatisticsCard').then((m) => m.FundHoldingStatisticsCard),
  brokers: () => import('./stocks/TopTenBrokersCard').then((m) => m.TopTenBrokersCard),
  // Its descriptor has `ready: false`, so `selectCardDescriptors` doesn't return it and the list
  // doesn't draw it.
  options: () => import('./stocks/options/OptionGuideCard').then((m) => m.OptionGuideCard),
};

/**
 * These short names serve this file alone. The table below settles which `CardKey` each belongs
 * to: `history` goes with `indexHistoryPEPB`.
 */
const indices = {
  facts: () => import('./indices/IndexBaseInfoCard').then((m) => m.IndexBaseInfoCard),
  rewards: () => import('./indices/IndexRewardsCard').then((m) => m.IndexRewardsCard),
  history: () => import('./indices/IndexHistoryPePbCard').then((m) => m.IndexHistoryPePbCard),
  forecast: () => import('./indices/IndexEarningsForecastCard').then((m) => m.IndexEarningsForecastCard),
};

/**
 * Two shapes stand together here: `record` resolves to a whole module, the others to a component.
 * In the table `record` therefore needs a `then` of its own, while the others are passed as they
 * are.
 */
const funds = {
  // Performance, featured data and backtest share this module. Each asks for it by itself, but a
  // module is evaluated once, however often it is imported.
  record: () => import('./funds/FundRecordCards'),
  holdings: () => import('./funds/FundHoldingsCard').then((m) => m.FundHoldingsCard),
  profile: () => import('./funds/FundProfileCard').then((m) => m.FundProfileCard),
  managers: () => import('./funds/FundManagerCard').then((m) => m.FundManagerCard),
  company: () => import('./funds/FundCompanyCard').then((m) => m.FundCompanyCard),
  // Lies in this folder, not among the funds, and its export has a name unlike its file's.
  announcements: () => import('./AnnouncementsCard').then((m) => m.FundAnnouncementCard),
  rules: () => import('./funds/FundTradingRulesCard').then((m) => m.FundTradingRulesCard),
};
/**
 * Holds seven of the eight ETF cards, so the first of them brings the code of all seven. Today's
 * flow has a module of its own.
 */
const etfs = () => import('./etfs/EtfCards');
/**
 * All four commodity cards come from this module, each picked by name in the table.
 */
const commodities = () => import('./commodities/CommodityCards');

/** Each card's code comes with the first page that shows it. A key without a component draws nothing. */
export const cardComponents: Partial<Record<CardKey, ComponentType<CardProps>>> = {
  mainComposition: lazyComponent(stocks.composition),
  keyIndicators: lazyComponent(stocks.indicators),
  peerComparison: lazyComponent(stocks.peers),
  topTenBrokers: lazyComponent(stocks.brokers),
  optionGuide: lazyComponent(stocks.options),
  researchFocus: lazyComponent(stocks.research),
  dividendPayout: lazyComponent(stocks.dividends),
  fundHoldingStatistics: lazyComponent(stocks.holdings),
  indexBaseInfo: lazyComponent(indices.facts),
  indexEarningsForecast: lazyComponent(indices.forecast),
  indexRewards: lazyComponent(indices.rewards),
  indexHistoryPEPB: lazyComponent(indices.history),
  fundPerformance: lazyComponent(() => funds.record().then((m) => m.FundPerformanceCard)),
  fundFeaturedData: lazyComponent(() => funds.record().then((m) => m.FundFeaturedDataCard)),
  fundBacktest: lazyComponent(() => funds.record().then((m) => m.FundBacktestCard)),
  fundHoldings: lazyComponent(funds.holdings),
  fundProfile: lazyComponent(funds.profile),
  fundManager: lazyComponent(funds.managers),
  fundCompany: lazyComponent(funds.company),
  fundAnnouncement: lazyComponent(funds.announcements),
  fundTradingRules: lazyComponent(funds.rules),
  etfHolderStructure: lazyComponent(() => etfs().then((m) => m.EtfHolderStructureCard)),
  etfBasicInfo: lazyComponent(() => etfs().then((m) => m.EtfBasicInfoCard)),
  etfMustReadAnnouncement: lazyComponent(() => etfs().then((m) => m.EtfMustReadAnnouncementCard)),
  etfShareChanges: lazyComponent(() => etfs().then((m) => m.EtfShareChangesCard)),
  etfTodaySubscriptionRedemption: lazyComponent(() =>
    import('./etfs/EtfTodayFlowCard').then((m) => m.EtfTodayFlowCard),
  ),
  etfComponentPriceChange: lazyComponent(() => etfs().then((m) => m.EtfComponentPriceChangeCard)),
  etfSameUnderlying: lazyComponent(() => etfs().then((m) => m.EtfSameUnderlyingCard)),
  etfTopTenHolders: lazyComponent(() => etfs().then((m) => m.EtfTopTenHoldersCard)),
  commoditySeatLongShort: lazyComponent(() => commodities().then((m) => m.CommoditySeatLongShortCard)),
  commodityTop20Holdings: lazyComponent(() => commodities().then((m) => m.CommodityTop20HoldingsCard)),
  commodityRelatedAssets: lazyComponent(() => commodities().then((m) => m.CommodityRelatedAssetsCard)),
  commoditySameProductContracts: lazyComponent(() =>
    commodities().then((m) => m.CommoditySameProductContractsCard),
  ),
};
