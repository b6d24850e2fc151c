import type { ComponentType } from 'react';
import { lazyComponent } from '~/ui/lazyComponent';
import type { CardKey } from './cardDescriptors';
import type { CardProps } from './CardProps';

const stocks = {
  composition: () => import('./stocks/MainCompositionCard').then((m) => m.MainCompositionCard),
  indicators: () => import('./stocks/KeyIndicatorsCard').then((m) => m.KeyIndicatorsCard),
  peers: () => import('./stocks/PeerComparisonCard').then((m) => m.PeerComparisonCard),
  dividends: () => import('./stocks/DividendPayoutCard').then((m) => m.DividendPayoutCard),
  research: () => import('./stocks/ResearchFocusCard').then((m) => m.ResearchFocusCard),
  holdings: () => import('./stocks/FundHoldingStatisticsCard').then((m) => m.FundHoldingStatisticsCard),
  brokers: () => import('./stocks/TopTenBrokersCard').then((m) => m.TopTenBrokersCard),
};

const indices = {
  facts: () => import('./indices/IndexBaseInfoCard').then((m) => m.IndexBaseInfoCard),
  forecast: () => import('./indices/IndexEarningsForecastCard').then((m) => m.IndexEarningsForecastCard),
};

/** Each card's code comes with the first page that shows it. A key without a component draws nothing. */
export const cardComponents: Partial<Record<CardKey, ComponentType<CardProps>>> = {
  mainComposition: lazyComponent(stocks.composition),
  keyIndicators: lazyComponent(stocks.indicators),
  peerComparison: lazyComponent(stocks.peers),
  topTenBrokers: lazyComponent(stocks.brokers),
  researchFocus: lazyComponent(stocks.research),
  dividendPayout: lazyComponent(stocks.dividends),
  fundHoldingStatistics: lazyComponent(stocks.holdings),
  indexBaseInfo: lazyComponent(indices.facts),
  indexEarningsForecast: lazyComponent(indices.forecast),
};
